// @vitest-environment happy-dom
import { render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { TextField } from './TextField';

test('a field takes the focus soon after it appears, unless the user has entered another one', () => {
  vi.useFakeTimers();
  const form = (
    <>
      <TextField autoFocus aria-label="Email" value="" onChange={() => {}} />
      <TextField aria-label="Password" value="" onChange={() => {}} />
    </>
  );
  const { unmount } = render(form);
  vi.advanceTimersByTime(60);
  expect(document.activeElement).toBe(screen.getByLabelText('Email'));
  unmount();

  render(form);
  screen.getByLabelText('Password').focus();
  vi.advanceTimersByTime(60);
  expect(document.activeElement).toBe(screen.getByLabelText('Password'));
  vi.useRealTimers();
});
