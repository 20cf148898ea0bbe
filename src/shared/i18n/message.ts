interface MarkedByMsg {
  readonly marked: unique symbol;
}

/** An English text that `msg` marked, whatever variable it has travelled through since. */
export type Message = string & MarkedByMsg;

/** A text that stands in the code, where `npm run english` finds it: a literal or a `Message`. */
export type EnglishText<S extends string> = S & (string extends S ? Message : S);

/** Marks an English text that reaches the translator through a variable: `{ title: msg('Play') }`. */
export const msg = <S extends string>(text: EnglishText<S>): Message => text as string as Message;
