import { useEffect, useState } from 'react';
import { ScreenReaderText } from '../components/ScreenReaderText';
import type { View } from '../stores/places';

/** Announces the title of each new screen to screen readers. */
export function ScreenTitle({ view }: { view: View }) {
  const [opened, setOpened] = useState({ view, title: '' });
  useEffect(() => {
    const heading = document.querySelector('main h1');
    const name = heading?.ariaLabel ?? heading?.textContent ?? '';
    // A focused field may already include the title, such as "Message Mira".
    const fieldName = document.querySelector('main :focus')?.ariaLabel;
    const title = fieldName?.includes(name) ? '' : name;
    // The first screen's title is announced with the window.
    setOpened((before) => (before.view === view ? before : { view, title }));
  }, [view]);
  return (
    <ScreenReaderText aria-live="polite" about={JSON.stringify(opened.view)}>
      {opened.title}
    </ScreenReaderText>
  );
}
