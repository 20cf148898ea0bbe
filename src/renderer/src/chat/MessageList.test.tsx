// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { MessageList } from './MessageList';
import type { RowTools } from './MessageRow';

vi.mock('../link/kez', () => import('../link/testKez'));

const nobody = { name: '', face: null };
const tools = { speakers: { user: nobody, companion: nobody } } as unknown as RowTools;
const rowsFrom = (first: number, last: number) =>
  Array.from({ length: last - first }, (_, i) => {
    const n = first + i;
    return { id: `${n}`, role: 'user', text: `line ${n}`, ts: n } as const;
  });

test('older lines appear above the others without rendering them again', () => {
  const list = (first: number, last: number) => (
    <MessageList rows={rowsFrom(first, last)} tools={tools} />
  );
  const { rerender } = render(list(0, 90));
  rerender(list(50, 91));
  const line = screen.getByText('line 60');
  rerender(list(10, 91));
  expect(screen.getByText('line 60')).toBe(line);
});
