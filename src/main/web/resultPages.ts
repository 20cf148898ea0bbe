import { decodeEntities, stripTags } from './markup';
import { safeDecode } from './wikis';

export interface SearchHit {
  title: string;
  url: string;
  snippet: string;
}

const MAX_HITS = 10;

/** Finds the results on DuckDuckGo's page. */
export const parseDdgHtml = (html: string): SearchHit[] =>
  hitsIn(html.split(/<div class="result results_links/i), (block) => {
    const link = linkIn(block, /<a\b[^<>]*>/gi, 'result__a');
    const target = link && /[?&]uddg=([^&]*)/.exec(link.url)?.[1];
    const url = target ? safeDecode(target) : link?.url.replace(/^\/\//, 'https://');
    if (!url || /duckduckgo\.com\/y\.js/.test(url)) return undefined;
    const snippet = contentOf(block, /<(?:a|div)\b[^<>]*>/gi, 'result__snippet');
    return { title: link?.title ?? '', url, snippet };
  });

/** Finds the results on Bing's page. */
export const parseBingHtml = (html: string): SearchHit[] =>
  hitsIn(html.split(/<li class="b_algo"/i), (rest) => {
    const block = rest.slice(0, endOf(rest, /<\/li>/i));
    const heading = block.search(/<h2\b/i);
    const link = heading < 0 ? undefined : linkIn(block.slice(heading), /<a\b[^<>]*>/gi);
    if (!link) return undefined;
    const hidden = /[?&]u=a1([\w-]+)/.exec(link.url)?.[1];
    const decoded = hidden ? Buffer.from(hidden, 'base64url').toString() : link.url;
    const url = isWebAddress(decoded) ? decoded : contentOf(block, /<cite\b[^<>]*>/gi);
    const caption = Math.max(0, block.search(/<div class="b_caption"/i));
    return { title: link.title, url, snippet: contentOf(block.slice(caption), /<p\b[^<>]*>/gi) };
  });

function hitsIn(
  [, ...blocks]: string[],
  read: (block: string) => SearchHit | undefined,
): SearchHit[] {
  const hits: SearchHit[] = [];
  // A page with more results than this wasn't made by a search service.
  for (const block of blocks.slice(0, 5 * MAX_HITS)) {
    const hit = read(block);
    if (hit && isWebAddress(hit.url)) hits.push(hit);
  }
  return hits.slice(0, MAX_HITS);
}

const isWebAddress = (url: string) => /^https?:\/\//i.test(url);

function linkIn(
  block: string,
  openings: RegExp,
  className?: string,
): { url: string; title: string } | undefined {
  const opening = openingIn(block, openings, className)?.[0];
  const href = /\shref="([^"]*)"/i.exec(opening ?? '')?.[1];
  return href
    ? { url: decodeEntities(href), title: contentOf(block, openings, className) }
    : undefined;
}

/** The text of the first element that opens so. */
function contentOf(block: string, openings: RegExp, className?: string): string {
  const found = openingIn(block, openings, className);
  if (!found) return '';
  const name = /^<(\w+)/.exec(found[0])?.[1];
  const rest = block.slice(found.index + found[0].length);
  return stripTags(rest.slice(0, endOf(rest, new RegExp(`</${name}>`, 'i'))));
}

/** The class is no part of the pattern, which would look at an endless tag again and again. */
function openingIn(block: string, openings: RegExp, className?: string) {
  for (const opening of block.matchAll(openings)) {
    if (!className || opening[0].includes(`class="${className}"`)) return opening;
  }
  return undefined;
}

function endOf(text: string, closing: RegExp): number {
  const at = text.search(closing);
  return at < 0 ? text.length : at;
}
