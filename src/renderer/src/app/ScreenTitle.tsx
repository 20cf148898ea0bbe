import { useEffect, useState } from 'react';
import { ScreenReaderText } from '../components/ScreenReaderText';
import type { View } from '../stores/places';

/** Reads the name of the screen that has just opened to whoever can't see it. */
export function ScreenTitle({ view }: { view: View }) {
  const [opened, setOpened] = useState({ view, title: '' });
  useEffect(() => {
    const heading = document.querySelector('main h1');
    const name = heading?.ariaLabel ?? heading?.textContent ?? '';
    // The screen may have begun with a field that says it, such as "Message Mira".
    const said = document.querySelector('main :focus')?.ariaLabel;
    const title = said?.includes(name) ? '' : name;
    // The first one is read with the window.
    setOpened((before) => (before.view === view ? before : { view, title }));
  }, [view]);
  return (
    <ScreenReaderText aria-live="polite" about={JSON.stringify(opened.view)}>
      {opened.title}
    </ScreenReaderText>
  );
}
