import type { ReactNode } from 'react';

/** A text in which whoever it is about stands out: `{name}` becomes a bold `name`. */
export const Named = ({ text, ...names }: { text: string } & Record<string, string>): ReactNode =>
  text
    .split(/\{(\w+)\}/)
    .map((part, i) => (i % 2 ? <b key={part}>{names[part] ?? `{${part}}`}</b> : part));
