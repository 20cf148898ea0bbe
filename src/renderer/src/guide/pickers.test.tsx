// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { DynPicker } from './pickers';

vi.mock('../link/kez', () => import('../link/testKez'));

test('a double click on an answer doesn’t undo the selection', () => {
  const onDone = vi.fn();
  render(<DynPicker onDone={onDone} />);
  const surprise = screen.getByRole('button', { name: 'Surprise me' });
  fireEvent.click(surprise, { detail: 1 });
  fireEvent.click(surprise, { detail: 2 });
  fireEvent.click(screen.getByRole('button', { name: 'Done' }));
  expect(onDone).toHaveBeenCalledWith([]);
});
