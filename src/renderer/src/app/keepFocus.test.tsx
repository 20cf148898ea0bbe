// @vitest-environment happy-dom
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { Banner } from '../components/Banner';
import { Failure } from '../errors/Failure';
import { useUiStore, wayTo } from '../stores/uiStore';
import { keepFocus } from './keepFocus';

vi.mock('../link/kez', () => import('../link/testKez'));

function Page() {
  const [warns, setWarns] = useState(true);
  const [asks, setAsks] = useState(true);
  const view = useUiStore((state) => state.view);
  return (
    <>
      {warns && <Banner kind="warn" message="Look out" onDismiss={() => setWarns(false)} />}
      <main>
        {view.kind === 'chat' ? (
          <button type="button" {...wayTo({ kind: 'home' })}>
            Back
          </button>
        ) : (
          ['Juk', 'Mira'].map((name) => (
            <button key={name} type="button" {...wayTo({ kind: 'chat', characterId: name })}>
              {name}
            </button>
          ))
        )}
        <p>
          {asks && (
            <button type="button" onClick={() => setAsks(false)}>
              Got it
            </button>
          )}
        </p>
      </main>
    </>
  );
}

test('if the focused button disappears, the focus moves within the screen, or to the way back', async () => {
  keepFocus();
  render(<Page />);
  const press = async (name: string, next: string) => {
    const button = screen.getByRole('button', { name });
    button.focus();
    fireEvent.click(button);
    await waitFor(() => expect(document.activeElement?.textContent).toBe(next));
  };
  await press('Got it', 'Juk');
  await press('Dismiss', 'Juk');
  await press('Mira', 'Back');
  await press('Back', 'Mira');
});

test('if the focused button disappears, the focus moves to the main field of the screen', async () => {
  const page = (more: boolean) => (
    <main>
      <button type="button">First</button>
      {more && <button type="button">Try again</button>}
      <textarea data-focus-home="" />
    </main>
  );
  const { rerender } = render(page(true));
  screen.getByRole('button', { name: 'Try again' }).focus();
  rerender(page(false));
  await waitFor(() => expect(document.activeElement).toBe(screen.getByRole('textbox')));
});

test('an empty screen takes the focus once its content has loaded', async () => {
  const page = (content?: string) => (
    <>
      <Banner kind="warn" message="Look out" onDismiss={() => {}} />
      <main>{content && <button type="button">{content}</button>}</main>
    </>
  );
  const { rerender } = render(page('Meet her'));
  screen.getByRole('button', { name: 'Meet her' }).focus();
  rerender(page());
  await new Promise((resolve) => setTimeout(resolve));
  rerender(page('Say hello'));
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Say hello'));
});

test('an error message takes the focus only from the content that failed', async () => {
  const failure = <Failure error={new Error()} onRetry={() => {}} />;
  const { rerender } = render(<textarea />);
  screen.getByRole('textbox').focus();
  rerender(failure);
  expect(document.activeElement?.textContent).toBe('Try again');
  rerender(<textarea />);
  act(() => screen.getByRole('textbox').focus());
  rerender(
    <>
      <textarea />
      {failure}
    </>,
  );
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});

test('typing beside the text field writes into it, and a double click on a button selects no text', async () => {
  render(
    <main>
      <button type="button">Mira</button>
      <p>Her story</p>
      <div data-talk="">
        <textarea />
      </div>
    </main>,
  );
  const [button, text, field] = [
    screen.getByRole('button', { name: 'Mira' }),
    screen.getByText('Her story'),
    screen.getByRole('textbox'),
  ];
  button.focus();
  fireEvent.keyDown(button, { key: 'c', ctrlKey: true });
  expect(document.activeElement).toBe(button);
  fireEvent.keyDown(button, { key: 'h' });
  expect(document.activeElement).toBe(field);

  // The button has opened the story, and the second click of a double click hits it.
  fireEvent.mouseDown(button, { detail: 1 });
  expect(fireEvent.mouseDown(text, { detail: 2 })).toBe(false);
  fireEvent.mouseDown(text, { detail: 1 });
  expect(fireEvent.mouseDown(text, { detail: 2 })).toBe(true);
});

function NameField() {
  const [name, setName] = useState('Ann');
  return <input value={name} onChange={({ target }) => setName(target.value)} />;
}

test.each([{ kind: 'chat', characterId: 'mira' }, { kind: 'add-character' }] as const)(
  'letters typed while the screen "$kind" opens go into its first field',
  (view) => {
    const { rerender } = render(<button type="button">Open</button>);
    const button = screen.getByRole('button');
    const type = (key: string) => fireEvent.keyDown(button, { key });
    button.focus();
    type('x');
    useUiStore.getState().navigate(view);
    for (const key of ' Leex') expect(type(key)).toBe(false);
    type('Backspace');
    expect(type('Tab')).toBe(true);
    rerender(<NameField />);
    const field = screen.getByRole<HTMLInputElement>('textbox');
    act(() => field.focus());
    expect(field.value).toBe('Ann Lee');
  },
);
