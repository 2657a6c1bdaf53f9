import { Tokenizer, type TokenizerCallbacks } from 'htmlparser2';

/** Text, with its entities decoded, or an element. */
export type HTMLNode = string | HTMLTag;

export interface HTMLTag {
  name: string;
  attribs: Readonly<Record<string, string>>;
  children: HTMLNode[];
  parent: HTMLTag | null;
}

const setOf = (names: string): ReadonlySet<string> => new Set(names.split(' '));

/** They stand in the line. All others stand apart from what comes after them. */
export const inlineTags = setOf(
  'a abbr b big code del em font i ins kbd mark s small span strike strong sub sup u',
);
/** What they hold is no text. */
const silentTags = setOf('script style head title template noscript iframe object');
/** They hold nothing, and have no end. */
export const voidTags = setOf('area base br col embed hr img input link meta param source track wbr');

const ENDS_PARAGRAPH =
  'address article aside blockquote details div dl fieldset figcaption figure footer form h1 h2 h3 h4 h5 h6 header hr main nav ol p pre section table ul';
/** Many leave out an end that the next beginning implies. */
const impliedEnds = new Map<string, ReadonlySet<string>>([
  ...ENDS_PARAGRAPH.split(' ').map((name) => [name, setOf('p')] as const),
  ['li', setOf('li')],
  ['dt', setOf('dt dd')],
  ['dd', setOf('dt dd')],
  ['td', setOf('td th')],
  ['th', setOf('td th')],
  ['tr', setOf('td th tr')],
  ['tbody', setOf('td th tr thead tbody')],
  ['tfoot', setOf('td th tr thead tbody')],
]);

/** Of what is nested deeper only the text counts. Some editors nest thousands, which no screen can draw. */
const DEEPEST = 50;

class Reader implements TokenizerCallbacks {
  private readonly root: HTMLTag = { name: '', attribs: {}, children: [], parent: null };
  private readonly open = [this.root];
  /** How many of each name are open below the deepest. */
  private readonly passedOver = new Map<string, number>();
  /** Since the last tag. */
  private text: string[] = [];
  private name = '';
  private attribs: Record<string, string> = {};
  private attribute = '';
  private value: string[] = [];

  constructor(private readonly html: string) {}

  read(): HTMLNode[] {
    const tokenizer = new Tokenizer({ decodeEntities: true }, this);
    tokenizer.write(this.html);
    tokenizer.end();
    return this.root.children;
  }

  private endText(): void {
    if (this.text.length > 0) this.open.at(-1)!.children.push(this.text.join(''));
    this.text = [];
  }

  private passOver(name: string, change: 1 | -1): void {
    const count = (this.passedOver.get(name) ?? 0) + change;
    if (count > 0) this.passedOver.set(name, count);
    else this.passedOver.delete(name);
    if (!inlineTags.has(name)) this.text.push(' ');
  }

  // --- What the tokenizer finds, by its place

  onopentagname(start: number, end: number): void {
    this.name = this.html.slice(start, end).toLowerCase();
    this.attribs = Object.create(null) as Record<string, string>;
  }

  onattribname(start: number, end: number): void {
    this.attribute = this.html.slice(start, end).toLowerCase();
    this.value = [];
  }

  onattribdata(start: number, end: number): void {
    this.value.push(this.html.slice(start, end));
  }

  onattribentity(code: number): void {
    this.value.push(String.fromCodePoint(code));
  }

  onattribend(): void {
    this.attribs[this.attribute] ??= this.value.join('');
  }

  onopentagend(): void {
    const { name, attribs, open } = this;
    this.endText();
    const ended = impliedEnds.get(name);
    while (this.passedOver.size === 0 && ended?.has(open.at(-1)!.name)) open.pop();
    const isSilent = silentTags.has(name);
    const isDeep = open.length > DEEPEST && !voidTags.has(name);
    if (isDeep && (!isSilent || open.some((outer) => silentTags.has(outer.name))))
      return this.passOver(name, 1);
    const parent = open.at(-1)!;
    const element: HTMLTag = { name, attribs, children: [], parent };
    if (!isSilent) parent.children.push(element);
    if (!voidTags.has(name)) open.push(element);
  }

  onselfclosingtag(): void {
    this.onopentagend();
  }

  onclosetag(start: number, end: number): void {
    const name = this.html.slice(start, end).toLowerCase();
    if (this.passedOver.has(name)) return this.passOver(name, -1);
    const at = this.open.findLastIndex((element) => element.name === name);
    if (at > 0) {
      this.endText();
      this.open.length = at;
      this.passedOver.clear();
    } else if (name === 'br' || name === 'p') {
      // As in browsers.
      this.name = name;
      this.attribs = {};
      this.onopentagend();
      if (this.open.at(-1)!.name === 'p') this.open.pop();
    }
  }

  ontext(start: number, end: number): void {
    this.text.push(this.html.slice(start, end));
  }

  ontextentity(code: number): void {
    this.text.push(String.fromCodePoint(code));
  }

  onend(): void {
    this.endText();
  }

  oncdata(): void {}
  oncomment(): void {}
  ondeclaration(): void {}
  onprocessinginstruction(): void {}
}

/**
 * Formatted text of the server or of other people, to be drawn or read out by the app itself, whatever stands in it. It
 * takes time in proportion to its length, and holds neither scripts nor anything else that isn't to be read.
 */
export const readHTML = (html: string): HTMLNode[] => new Reader(html).read();
