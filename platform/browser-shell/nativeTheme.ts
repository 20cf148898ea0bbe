import { EventEmitter } from 'node:events';
import type { NativeTheme } from 'electron';
import { named } from './lacking';

let source: NativeTheme['themeSource'] = 'system';

/** Windows and pages use the program's theme. The system's theme isn't known here. */
export const nativeTheme = named(
  'nativeTheme',
  Object.defineProperties(new EventEmitter(), {
    shouldUseDarkColors: { get: () => source === 'dark' },
    shouldUseHighContrastColors: { value: false },
    themeSource: {
      get: () => source,
      set: (wanted: NativeTheme['themeSource']) => {
        source = wanted;
        nativeTheme.emit('updated');
      },
    },
  }) as NativeTheme,
);
