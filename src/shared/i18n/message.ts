interface MarkedByMsg {
  readonly marked: unique symbol;
}

/** An English text that was marked with `msg`. */
export type Message = string & MarkedByMsg;

/** An English text that `npm run english` can find: a literal, or a `Message`. */
export type EnglishText<S extends string> = S & (string extends S ? Message : S);

/**
 * Marks an English text that reaches the translator through a variable: `{ title: msg('Play') }`.
 */
export const msg = <S extends string>(text: EnglishText<S>): Message => text as string as Message;
