// Pages come from strangers, and some are made to keep a reader busy. So nothing here looks at a
// place twice: the time it takes grows with the length of a page, whatever stands in it.

export interface Tag {
  /** In lower case; empty for what only looks like a tag. */
  name: string;
  closes: boolean;
  start: number;
  end: number;
}

/** What these hold is no text of the page. */
const HIDDEN = new Set([
  'script',
  'style',
  'noscript',
  'svg',
  'template',
  'iframe',
  'canvas',
  'video',
  'audio',
  'object',
]);

/** More than a page that people read has. What follows them is left out. */
const MAX_TAGS = 100_000;

/** The tags of a page in their order, as if comments and hidden elements were one tag each. */
export function tagsOf(html: string): Tag[] {
  const tags: Tag[] = [];
  const endOf = tagEnds(html);
  const closingOf = closings(html);
  let commentsEnd = true;
  for (let at = html.indexOf('<'); at >= 0 && tags.length < MAX_TAGS; ) {
    if (commentsEnd && html.startsWith('<!--', at)) {
      const end = html.indexOf('-->', at + 4);
      commentsEnd = end >= 0;
      if (commentsEnd) {
        tags.push({ name: '', closes: false, start: at, end: end + 3 });
        at = html.indexOf('<', end + 3);
        continue;
      }
    }
    let end = endOf(at + 1);
    if (end < 0) break;
    const closes = html[at + 1] === '/';
    const name = nameAt(html, closes ? at + 2 : at + 1);
    if (!closes && HIDDEN.has(name)) end = closingOf(name, end) ?? end;
    tags.push({ name, closes, start: at, end });
    at = html.indexOf('<', end);
  }
  if (tags.length === MAX_TAGS) {
    tags.push({ name: '', closes: false, start: tags.at(-1)?.end ?? 0, end: html.length });
  }
  return tags;
}

function nameAt(html: string, from: number): string {
  let to = from;
  // Letters, then digits as in "h1".
  for (let code = html.charCodeAt(to) | 32; code >= 97 && code <= 122; ) {
    code = html.charCodeAt(++to) | 32;
  }
  const digit = html.charCodeAt(to);
  if (to > from && digit >= 49 && digit <= 54) to++;
  // No element has a longer name.
  return to - from > 10 ? '' : html.slice(from, to).toLowerCase();
}

/** Finds where tags end, for places that only grow. A ">" in quotes ends none. */
function tagEnds(html: string): (from: number) => number {
  const next = { '>': -1, '"': -1, "'": -1 };
  const find = (mark: keyof typeof next, from: number) => {
    if (next[mark] < from) {
      const at = html.indexOf(mark, from);
      next[mark] = at < 0 ? Number.POSITIVE_INFINITY : at;
    }
    return next[mark];
  };
  let quotesCount = true;
  return (from) => {
    const first = find('>', from);
    if (first === Number.POSITIVE_INFINITY) return -1;
    for (let at = from; quotesCount; ) {
      const end = find('>', at);
      const quote = Math.min(find('"', at), find("'", at));
      if (end < quote) return end + 1;
      const closing = quote < html.length ? html.indexOf(html.charAt(quote), quote + 1) : -1;
      // A page that leaves quotes open can't be read with regard to them.
      if (closing < 0) quotesCount = false;
      else at = closing + 1;
    }
    return first + 1;
  };
}

/** Finds the end of an element's closing tag; nothing where it is never closed. */
function closings(html: string): (name: string, from: number) => number | undefined {
  const unclosed = new Set<string>();
  return (name, from) => {
    if (unclosed.has(name)) return undefined;
    const closing = new RegExp(`</${name}\\s*>`, 'gi');
    closing.lastIndex = from;
    if (closing.test(html)) return closing.lastIndex;
    unclosed.add(name);
    return undefined;
  };
}

const NAMED_ENTITIES: Readonly<Record<string, string>> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
  ndash: '–',
  mdash: '—',
  hellip: '…',
  copy: '©',
  reg: '®',
  trade: '™',
  laquo: '«',
  raquo: '»',
  lsquo: '‘',
  rsquo: '’',
  ldquo: '“',
  rdquo: '”',
  middot: '·',
  bull: '•',
  deg: '°',
  times: '×',
  euro: '€',
  pound: '£',
  yen: '¥',
};

export const decodeEntities = (text = ''): string =>
  text.replace(/&(?:#x[\da-f]+|#\d+|[a-z]+);?/gi, decodeEntity);

function decodeEntity(entity: string): string {
  const name = entity.slice(1, entity.endsWith(';') ? -1 : undefined).toLowerCase();
  if (!name.startsWith('#')) return NAMED_ENTITIES[name] ?? entity;
  const code = Number(name.startsWith('#x') ? `0${name.slice(1)}` : name.slice(1));
  return code <= 0x10ffff ? String.fromCodePoint(code) : entity;
}

/** The text between the tags, in one line. */
export function stripTags(html = ''): string {
  return decodeEntities(textBetween(html, tagsOf(html)))
    .replace(/\s+/g, ' ')
    .trim();
}

function textBetween(html: string, tags: readonly Tag[]): string {
  let text = '';
  let from = 0;
  for (const { start, end } of tags) {
    text += `${html.slice(from, start)} `;
    from = end;
  }
  return text + html.slice(from);
}
