// @vitest-environment happy-dom
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { CHAT_TEXT_MAX } from '#shared/limits';
import { NO_CALL } from '../call/controller/state';
import { useVoiceStore } from '../call/controller/voiceStore';
import { testKez } from '../link/testKez';
import { useUiStore } from '../stores/uiStore';
import { CallField } from './CallField';
import ChatScreen from './ChatScreen';
import { writeDraft } from './drafts';

vi.mock('../link/kez', () => import('../link/testKez'));
const kez = testKez({
  chatHistory: async () => [{ id: 'a', role: 'companion', text: 'hey', ts: 1 }],
});

afterEach(() => vi.useRealTimers());

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox');

test('the text field is disabled until the chat’s history has loaded', async () => {
  kez.chatHistory.mockRejectedValueOnce(new Error('EIO: i/o error, read'));
  render(<ChatScreen characterId="juk" />);
  const retry = await screen.findByText('Try again');
  expect(field().disabled).toBe(true);
  fireEvent.click(retry);
  expect(await screen.findByText('hey')).toBeTruthy();
  expect(field().disabled).toBe(false);
});

test('if an answer takes long, the chat says so', async () => {
  vi.useFakeTimers();
  kez.chatSend.mockReturnValueOnce(new Promise(() => {}));
  render(<ChatScreen characterId="mira" />);
  await act(() => vi.advanceTimersByTimeAsync(0));
  fireEvent.change(field(), { target: { value: 'hi' } });
  fireEvent.keyDown(field(), { key: 'Enter' });
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(screen.getByText('Companion is typing…')).toBeTruthy();
  await act(() => vi.advanceTimersByTimeAsync(8000));
  expect(screen.getByText('Companion is taking longer than usual…')).toBeTruthy();
});

test('a line written before the call’s code has loaded stays in the field', () => {
  useVoiceStore.setState({ participants: ['mira'], status: 'connecting' });
  render(<CallField characterId="mira" />);
  fireEvent.change(field(), { target: { value: 'are you there?' } });
  fireEvent.keyDown(field(), { key: 'Enter' });
  expect(field().value).toBe('are you there?');
  useVoiceStore.setState(NO_CALL);
});

test('the call doesn’t send a draft that is too long', () => {
  writeDraft('mira', { text: 'a'.repeat(CHAT_TEXT_MAX + 1) });
  useVoiceStore.setState({ participants: ['mira'], status: 'live' });
  render(<CallField characterId="mira" />);
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Send' }).disabled).toBe(true);
  useVoiceStore.setState(NO_CALL);
  writeDraft('mira', { text: '' });
});

test('a line doesn’t count as unanswered during a call', async () => {
  kez.chatHistory.mockResolvedValueOnce([{ id: 'q', role: 'user', text: 'why?', ts: 1 }]);
  render(<ChatScreen characterId="tam" />);
  await screen.findByText('Not answered');
  act(() => useVoiceStore.setState({ participants: ['tam'], status: 'live' }));
  expect(screen.queryByText('Not answered')).toBeNull();
  act(() => useVoiceStore.setState(NO_CALL));
  screen.getByText('Not answered');
});

test('a double click on the call button starts the call, and doesn’t lead back', () => {
  render(<ChatScreen characterId="mira" />);
  fireEvent.click(screen.getByRole('button', { name: 'Voice call' }), { detail: 1 });
  fireEvent.click(screen.getByRole('button', { name: 'Back to chat' }), { detail: 2 });
  expect(useUiStore.getState().view.kind).toBe('voice-call');
});

test('the chat says that a pasted or dropped picture can’t be sent', async () => {
  render(<ChatScreen characterId="mira" />);
  const picture = { types: ['Files'] };
  fireEvent.paste(field(), { clipboardData: picture });
  screen.getByText("You can't send pictures yet.");
  fireEvent.change(field(), { target: { value: 'my cat' } });
  expect(screen.queryByText("You can't send pictures yet.")).toBeNull();
  fireEvent.drop(await screen.findByText('hey'), { dataTransfer: picture });
  screen.getByText("You can't send pictures yet.");
});
