// @vitest-environment happy-dom
import { fireEvent, render, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testKez } from '../../link/testKez';
import { useLateError } from '../../stores/useReport';
import { KnowledgeDropZone } from './KnowledgeDropZone';

vi.mock('../../link/kez', () => import('../../link/testKez'));

test('a file that can’t be read is reported even if its dialog was closed', async () => {
  let fail = (_: Error) => {};
  const kez = testKez({
    knowledgeExtract: () => new Promise((_, reject) => (fail = reject)),
  });
  const { container, unmount } = render(<KnowledgeDropZone onExtracted={() => {}} />);
  const chooser = container.querySelector('input[type=file]') as HTMLInputElement;
  fireEvent.change(chooser, { target: { files: [new File([''], 'film.txt')] } });
  await waitFor(() => expect(kez.knowledgeExtract).toHaveBeenCalled());
  unmount();
  fail(new Error('"film.txt" is empty.'));
  await waitFor(() => expect(useLateError.getState()).toMatch(/ "film.txt" is empty\.$/));
});
