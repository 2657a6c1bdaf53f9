/*
 * Carries out the file operations of the phone's native module in a temporary folder of this
 * computer. An entry holds nothing but its address, and each operation turns that into a path by
 * `pathOf`, so illegal addresses fail at use and not when the entry is made. The state is on the
 * disk: two entries with one address see the same file. Uploads really go over HTTP, while a
 * download only writes a file. The module makes `home` when it loads, but the document and cache
 * folders below it have to be created by whoever uses them.
 */
import * as fs from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { pathToFileURL } from 'node:url';

// Stands in for `FileSystemModule.kt` of expo-file-system, over a folder of its own, and takes only what that takes.

export const home = fs.mkdtempSync(join(tmpdir(), 'korvane-phone-'));

/** As `URI.create(address)`, which refuses more than a URL does. */
function refuseIllegal(address: string): void {
  const path = address.replace(/^\w+:\/\/[^/]*/, '');
  // A percent sign needs two hex digits after it: "%20" passes, "50%" doesn't.
  if (/[\s"<>[\\\]^`{|}]|%(?![\da-f]{2})/i.test(path)) throw new Error(`Illegal character in path: ${address}`);
}

/** As `java.io.File(URI.create(address))`. */
function pathOf(address: string): string {
  refuseIllegal(address);
  if (!address.startsWith('file:/')) throw new Error(`URI is not absolute: ${address}`);
  // Only the bare signs are refused; "%3F" passes and becomes a question mark in the file's name.
  if (/[?#]/.test(address)) throw new Error(`URI has a query or a fragment component: ${address}`);
  return decodeURIComponent(address.replace(/^file:\/*/, '/'));
}

const addressOf = (path: string) => `file://${path.split('/').map(encodeURIComponent).join('/')}`;

class Entry {
  constructor(public uri: string) {}

  validatePath(): void {}

  /**
   * An illegal address throws here too, rather than giving false.
   */
  get exists(): boolean {
    return fs.existsSync(pathOf(this.uri));
  }

  /** Fails for what isn't there. */
  delete(): void {
    fs.rmSync(pathOf(this.uri), { recursive: true });
  }
}

class FileSystemFile extends Entry {
  write(content: string, options?: { encoding?: 'base64' }): void {
    // With "base64" the text is decoded and its bytes are written; otherwise it is written as
    // UTF-8.
    fs.writeFileSync(pathOf(this.uri), content, options?.encoding);
  }

  async bytes(): Promise<Uint8Array> {
    // Copied into a plain Uint8Array, since Node gives a Buffer, whose methods differ.
    return Uint8Array.from(fs.readFileSync(pathOf(this.uri)));
  }

  async base64(): Promise<string> {
    return fs.readFileSync(pathOf(this.uri), 'base64');
  }

  async copy(to: Entry, options?: { overwrite?: boolean }): Promise<void> {
    // Without `overwrite`, an existing target makes the copy fail.
    fs.copyFileSync(pathOf(this.uri), pathOf(to.uri), options?.overwrite ? 0 : fs.constants.COPYFILE_EXCL);
  }

  async move(to: Entry, options?: { overwrite?: boolean }): Promise<void> {
    // The copy comes first, so if it fails, the file and its address stay as they were. Afterwards
    // this entry stands for the new place.
    await this.copy(to, options);
    this.delete();
    this.uri = to.uri;
  }

  open(): { readBytes: (length: number) => Uint8Array; close: () => void } {
    // Takes the content as it is at opening. `readBytes` counts from the start each time, and
    // gives fewer bytes if the file is shorter.
    const content = fs.readFileSync(pathOf(this.uri));
    return { readBytes: (length) => Uint8Array.from(content.subarray(0, length)), close: () => undefined };
  }

  get size(): number {
    return fs.statSync(pathOf(this.uri)).size;
  }

  get lastModified(): number {
    return fs.statSync(pathOf(this.uri)).mtimeMs;
  }
}

/** As `FileSystemUploadTask.kt`: every status is an answer, and a missing file fails as a broken line does. */
class FileSystemUploadTask {
  addListener(): { remove: () => void } {
    return { remove: () => undefined };
  }

  cancel(): void {}

  start(
    address: string,
    file: FileSystemFile,
    { httpMethod, headers }: { httpMethod: string; headers: Record<string, string> },
  ): Promise<{ status: number; body: string }> {
    return new Promise((resolve, reject) => {
      const sent = request(address, { method: httpMethod, headers }, (answer) => {
        // The second argument rejects when the answer breaks off before its body is complete.
        text(answer).then((body) => resolve({ status: answer.statusCode!, body }), reject);
      });
      sent.on('error', reject);
      // `pipe` doesn't pass errors on, so the file's stream needs a handler of its own; without
      // one a missing file would go uncaught.
      fs.createReadStream(pathOf(file.uri)).on('error', reject).pipe(sent);
    });
  }
}

class FileSystemDirectory extends Entry {
  constructor(uri: string) {
    // With or without the last slash, a folder gets the same address.
    super(uri.endsWith('/') ? uri : `${uri}/`);
  }

  create(options?: { intermediates?: boolean; idempotent?: boolean }): void {
    // An existing folder is accepted only with `idempotent`, and a missing parent is made only
    // with `intermediates`.
    if (this.exists && !options?.idempotent) throw new Error('it already exists');
    if (!this.exists) fs.mkdirSync(pathOf(this.uri), { recursive: options?.intermediates });
  }

  info(): { files: string[] } {
    return { files: fs.readdirSync(pathOf(this.uri)) };
  }

  listAsRecords(): { isDirectory: boolean; uri: string }[] {
    // Names are encoded again, so that each address can go back through `pathOf`: "a b.txt" ends
    // in a%20b.txt. Each entry is given as a file.
    return this.info().files.map((name) => ({ isDirectory: false, uri: addressOf(join(pathOf(this.uri), name)) }));
  }
}

class FileSystemDownloadTask {
  /** What arrives is the address itself. */
  async start(address: string, to: FileSystemFile): Promise<string> {
    refuseIllegal(address);
    to.write(address);
    return to.uri;
  }
}

export default {
  FileSystemFile,
  FileSystemDirectory,
  FileSystemUploadTask,
  FileSystemDownloadTask,
  documentDirectory: `${pathToFileURL(home)}/files/`,
  cacheDirectory: `${pathToFileURL(home)}/cache/`,
  async downloadFileAsync(): Promise<never> {
    throw new Error('This one keeps all other modules waiting until the file is there.');
  },
};
