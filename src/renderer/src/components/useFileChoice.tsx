import { type ReactNode, useRef } from 'react';

export interface FileChoice {
  choose: () => void;
  /** Has to be drawn somewhere. */
  input: ReactNode;
}

/** Has the user choose one of their files. */
export function useFileChoice(accept: string, onFile: (file: File) => void): FileChoice {
  const chooser = useRef<HTMLInputElement>(null);
  return {
    choose: () => chooser.current?.click(),
    input: (
      <input
        ref={chooser}
        type="file"
        hidden
        accept={accept}
        onChange={({ target }) => {
          const [file] = target.files ?? [];
          if (file) onFile(file);
          // The same file can be chosen again.
          target.value = '';
        }}
      />
    ),
  };
}
