import { type ReactNode, useRef } from 'react';

export interface FileChoice {
  choose: () => void;
  /** The hidden input, which the caller has to render. */
  input: ReactNode;
}

/** Lets the user choose one of their files. */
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
          // Allow choosing the same file again.
          target.value = '';
        }}
      />
    ),
  };
}
