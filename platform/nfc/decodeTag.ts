/** One record of a tag's message. */
export interface TagRecord {
  /** Which list its type is from; 1: the NFC Forum's own. */
  tnf: number;
  type: readonly number[] | string;
  payload: readonly number[];
}

/** Beginnings of addresses that a tag holds as one byte. */
const prefixes = [
  '',
  'http://www.',
  'https://www.',
  'http://',
  'https://',
  'tel:',
  'mailto:',
  'ftp://anonymous:anonymous@',
  'ftp://ftp.',
  'ftps://',
  'sftp://',
  'smb://',
  'nfs://',
  'ftp://',
  'dav://',
  'news:',
  'telnet://',
  'imap:',
  'rtsp://',
  'urn:',
  'pop:',
  'sip:',
  'sips:',
  'tftp:',
  'btspp://',
  'btl2cap://',
  'btgoep://',
  'tcpobex://',
  'irdaobex://',
  'file://',
  'urn:epc:id:',
  'urn:epc:tag:',
  'urn:epc:pat:',
  'urn:epc:raw:',
  'urn:epc:',
  'urn:nfc:',
];

const fromUTF8 = (bytes: readonly number[]): string => new TextDecoder().decode(Uint8Array.from(bytes));

/** High byte first, unless a mark at the beginning says otherwise. */
function fromUTF16(bytes: readonly number[]): string {
  const isLittleEndian = bytes[0] === 0xff && bytes[1] === 0xfe;
  const units: number[] = [];
  for (let index = 0; index + 1 < bytes.length; index += 2) {
    const [first, second] = [bytes[index]!, bytes[index + 1]!];
    units.push(isLittleEndian ? second * 256 + first : first * 256 + second);
  }
  return String.fromCharCode(...units).replace(/^\ufeff/, '');
}

function textOf({ tnf, type, payload }: TagRecord): string {
  if (tnf !== 1 || payload.length === 0) return '';
  const [status = 0, ...rest] = payload;
  switch (typeof type === 'string' ? type : String.fromCharCode(...type)) {
    case 'T': {
      // The language of the text stands before it.
      const text = rest.slice(status & 0x3f);
      return status & 0x80 ? fromUTF16(text) : fromUTF8(text);
    }
    case 'U':
      return (prefixes[status] ?? '') + fromUTF8(rest);
    default:
      return '';
  }
}

/** The texts and addresses of a tag, one after another. */
export const decodeTag = (records: readonly TagRecord[] | null | undefined): string =>
  (records ?? []).map(textOf).join('');
