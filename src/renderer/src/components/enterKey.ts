import type { KeyboardEvent } from 'react';

/** Enter, unless it picks a word in an input method. */
export const isEnter = (event: KeyboardEvent) =>
  event.key === 'Enter' && !event.nativeEvent.isComposing && event.nativeEvent.keyCode !== 229;
