/** Stands for saying nothing, in whatever words a model puts it: "(stays quiet)", "*silence*". */
const SILENCE =
  /^\s*[([*]+\s*(?:nothing\b|(?:(?:stay|remain)(?:s|ing)?\s+(?:silent|quiet)|say(?:s|ing)?\s+nothing|no\s+(?:reply|response|comment)|nada|rien|niente)\b[^)\]]*|[^)\]]{0,12}(?:sil[eê]n[a-z]*|沉默|无言|沈黙|無言|침묵|조용|тишин|молч|ничего)[^)\]]*)\s*[)\]*.!]*\s*$/i;

/** A private note that slipped into what is said. */
const NOTE =
  /^\s*['"“‘(]*(?:(?:character|internal|mental|memory|private)\s+note|note\s+to\s+self)\b/i;

/** A line in the name of somebody else on the call. */
const OTHERS_LINE = /^\s*\([^()\r\n]{1,60},\s*on the call\s*\)\s*:/i;

/** None of a line that begins like this is meant to be heard. */
export const isPrivateLine = (line: string): boolean => NOTE.test(line) || OTHERS_LINE.test(line);

const MARKUP = /<\/?[a-z][\w-]{0,40}(?:\s[^<>]{0,120})?>/gi;

/** A line as it is spoken on a call; empty for one that nobody should hear. */
export const toSpokenLine = (line: string): string =>
  SILENCE.test(line) || isPrivateLine(line) ? '' : line.replace(MARKUP, '');
