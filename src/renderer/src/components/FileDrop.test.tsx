// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { FileDrop } from './FileDrop';

test('accepts one dropped file, several if allowed, and none while disabled', () => {
  const onFiles = vi.fn();
  const zone = (props: { multiple?: boolean; disabled?: boolean }) => (
    <FileDrop aria-label="Upload" accept=".md" onFiles={onFiles} {...props}>
      {(over) => (over ? 'Drop it' : 'Choose a file')}
    </FileDrop>
  );
  const { rerender } = render(zone({}));
  const dataTransfer = {
    files: [new File(['a'], 'a.md'), new File(['b'], 'b.md')],
    dropEffect: '',
  };
  const button = screen.getByRole('button');
  const drop = () => {
    fireEvent.dragOver(button, { dataTransfer });
    const words = screen.getByRole('status').textContent;
    fireEvent.drop(button, { dataTransfer });
    return words;
  };

  expect(drop()).toBe('Drop it');
  expect(onFiles).toHaveBeenLastCalledWith([dataTransfer.files[0]]);
  rerender(zone({ multiple: true }));
  drop();
  expect(onFiles).toHaveBeenLastCalledWith(dataTransfer.files);
  rerender(zone({ disabled: true }));
  expect(drop()).toBe('Choose a file');
  expect(onFiles).toHaveBeenCalledTimes(2);
});
