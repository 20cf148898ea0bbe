import type { KeyboardEvent } from 'react';

/** Tells whether Enter was pressed, and not to pick a word in an input method. */
export const isEnter = (event: KeyboardEvent) =>
  event.key === 'Enter' && !event.nativeEvent.isComposing && event.nativeEvent.keyCode !== 229;
