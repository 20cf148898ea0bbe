import { decodeEntities, stripTags, type Tag, tagsOf } from './markup';

/** A hundred times what is read of a page at once. */
const MAX_CHARS = 240_000;

/** Less than this in an article is no article, but a teaser. */
const MIN_REGION_CHARS = 400;

/** What stands around a page's own text. */
const AROUND = new Set([
  'nav',
  'header',
  'footer',
  'aside',
  'form',
  'button',
  'select',
  'dialog',
  'menu',
]);

const OPENING: Readonly<Record<string, string>> = {
  li: '\n- ',
  dt: '\n- ',
  br: '\n',
  hr: '\n',
  h1: '\n\n',
  h2: '\n\n',
  h3: '\n\n',
  h4: '\n\n',
  h5: '\n\n',
  h6: '\n\n',
};
const CLOSING: Readonly<Record<string, string>> = {
  td: ' | ',
  th: ' | ',
  ...Object.fromEntries(
    // biome-ignore format: a table
    [
      'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'p', 'div', 'section', 'article', 'main',
      'blockquote', 'pre', 'tr', 'table', 'ul', 'ol', 'dl', 'dd',
      'figure', 'figcaption', 'details', 'summary',
    ].map((name) => [name, '\n']),
  ),
};

export interface Page {
  title: string;
  text: string;
}

export const pageOf = (html: string): Page => ({ title: titleOf(html), text: htmlToText(html) });

/** A page as plain text: its paragraphs, lists and tables, without what stands around them. */
export function htmlToText(html: string): string {
  const tags = tagsOf(html);
  return tidy(decodeEntities(write(html, pickContentRegion(html, tags))));
}

/** What a page calls itself. */
export function titleOf(html: string): string {
  const opening = /<title\b[^<>]*>/i.exec(html);
  if (!opening) return '';
  const rest = html.slice(opening.index + opening[0].length);
  const length = rest.search(/<\/title\s*>/i);
  return length < 0 ? '' : stripTags(rest.slice(0, length));
}

interface Region {
  tags: Tag[];
  start: number;
  end: number;
}

function pickContentRegion(html: string, tags: Tag[]): Region {
  for (const name of ['article', 'main']) {
    const region = elementOf(tags, name);
    if (region && write(html, region).replace(/\s+/g, ' ').trim().length >= MIN_REGION_CHARS) {
      return region;
    }
  }
  return elementOf(tags, 'body') ?? { tags, start: 0, end: html.length };
}

/** What stands in the first element of this name. */
function elementOf(tags: Tag[], name: string): Region | undefined {
  const from = tags.findIndex((tag) => tag.name === name && !tag.closes);
  const to = tags.findIndex((tag, i) => i > from && tag.name === name && tag.closes);
  const [opening, closing] = [tags[from], tags[to]];
  return opening && closing
    ? { tags: tags.slice(from + 1, to), start: opening.end, end: closing.start }
    : undefined;
}

function write(html: string, { tags, start, end }: Region): string {
  const lastClosing = new Map<string, number>();
  for (const { name, closes, start } of tags) {
    if (closes && AROUND.has(name)) lastClosing.set(name, start);
  }
  let text = '';
  let from = start;
  let leaving: string | undefined;
  for (const { name, closes, start, end } of tags) {
    if (text.length > MAX_CHARS) break;
    if (leaving) {
      if (!closes || name !== leaving) continue;
      leaving = undefined;
    } else {
      text += html.slice(from, start);
      text += (closes ? CLOSING[name] : OPENING[name]) ?? ' ';
      if (!closes && AROUND.has(name) && (lastClosing.get(name) ?? -1) > start) leaving = name;
    }
    from = end;
  }
  return (text + html.slice(from, end)).slice(0, MAX_CHARS);
}

const tidy = (text: string): string =>
  text
    .replace(/[ \t\r\u00A0]{2,}|[\t\r\u00A0]/g, ' ')
    .replace(/ \n ?|\n /g, '\n')
    .replace(/\[ ?(?:edit|citation needed|\d{1,3}) ?\]|\u200B/gi, '')
    .replace(/^[ |]+$| ?\| ?$/gm, '')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
