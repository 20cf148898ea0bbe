import { type UiLanguage, uiLocaleTag } from './languages';

export type MessageParams = Readonly<Record<string, string | number>>;

const PLURAL_HEAD = /^\s*([A-Za-z_]\w*)\s*,\s*plural\s*,/;
const PLURAL_FORM = /\s*(zero|one|two|few|many|other|=\d+)\s*\{/y;

/**
 * Fills `{name}` placeholders and chooses the form of plural blocks, written `{n, plural, =0
 * {none} one {# reply} other {# replies}}`. Without parameters it returns the template unchanged,
 * so that a caller can insert elements.
 *
 * `#` is the plain number, such as 1234. For 1,234, fill a placeholder with
 * `n.toLocaleString(uiLocale())`.
 */
export function formatMessage(
  template: string,
  params: MessageParams | undefined,
  language: UiLanguage,
): string {
  if (!params) return template;
  let text = resolvePlurals(template, params, uiLocaleTag(language));
  for (const [name, value] of Object.entries(params)) {
    text = text.replaceAll(`{${name}}`, (slot, at: number, all: string) =>
      language === 'zh'
        ? setApart(all.slice(0, at), String(value), all.slice(at + slot.length))
        : String(value),
    );
  }
  return text;
}

/** Adds the blanks that Chinese needs around a value, which depend on the value's characters. */
const setApart = (before: string, value: string, after: string): string =>
  blankBetween(before, value) + value + blankBetween(value, after);

const ENDS_LATIN = /\p{Script=Latin}([\d .]*\d)?$/u;
const STARTS_LATIN = /^(\d[\d .]*)?\p{Script=Latin}/u;

/**
 * Returns the blank that Chinese writes between its own characters and Latin words, such as "Mira"
 * or "Mira 2".
 */
export function blankBetween(left: string, right: string): '' | ' ' {
  const isBorder =
    (/\p{Script=Han}$/u.test(left) && STARTS_LATIN.test(right)) ||
    (ENDS_LATIN.test(left) && /^\p{Script=Han}/u.test(right));
  return isBorder ? ' ' : '';
}

/** Formats a number with this many decimals, and with the language's decimal mark. */
export const formatDecimal = (value: number, digits: number, language: UiLanguage): string =>
  value.toLocaleString(uiLocaleTag(language), {
    minimumFractionDigits: digits,
    maximumFractionDigits: digits,
  });

function resolvePlurals(text: string, params: MessageParams, locale: string): string {
  // Skip the scan for the many messages without a plural block.
  if (!/, ?plural,/.test(text)) return text;
  let result = '';
  let at = 0;
  while (true) {
    const open = text.indexOf('{', at);
    const close = open < 0 ? -1 : matchingBrace(text, open);
    if (close < 0) return result + text.slice(at);
    const inside = text.slice(open + 1, close);
    const head = PLURAL_HEAD.exec(inside);
    result += text.slice(at, open);
    result += head?.[1]
      ? pluralBlock(inside.slice(head[0].length), head[1], params, locale)
      : text.slice(open, close + 1);
    at = close + 1;
  }
}

function pluralBlock(body: string, name: string, params: MessageParams, locale: string): string {
  const forms = readForms(body);
  const value = params[name];
  const form = resolvePlurals(chooseForm(forms, Number(value), locale), params, locale);
  return value === undefined ? form : form.replaceAll('#', () => String(value));
}

function readForms(body: string): Map<string, string> {
  const forms = new Map<string, string>();
  let at = 0;
  while (true) {
    PLURAL_FORM.lastIndex = at;
    const selector = PLURAL_FORM.exec(body)?.[1];
    const open = PLURAL_FORM.lastIndex - 1;
    const close = selector ? matchingBrace(body, open) : -1;
    if (!selector || close < 0) return forms;
    forms.set(selector, body.slice(open + 1, close));
    at = close + 1;
  }
}

function chooseForm(forms: Map<string, string>, n: number, locale: string): string {
  const other = forms.get('other') ?? '';
  if (!Number.isFinite(n)) return other;
  return forms.get(`=${n}`) ?? forms.get(pluralRules(locale).select(n)) ?? other;
}

function matchingBrace(text: string, open: number): number {
  let depth = 0;
  for (let i = open; i < text.length; i++) {
    if (text[i] === '{') depth++;
    else if (text[i] === '}' && --depth === 0) return i;
  }
  return -1;
}

const rulesByLocale = new Map<string, Intl.PluralRules>();

function pluralRules(locale: string): Intl.PluralRules {
  let rules = rulesByLocale.get(locale);
  if (!rules) {
    rules = new Intl.PluralRules(locale);
    rulesByLocale.set(locale, rules);
  }
  return rules;
}
