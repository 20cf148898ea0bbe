import { ScreenReaderText } from '../components/ScreenReaderText';
import { useT } from '../i18n/lang';
import { withLabel } from '../i18n/sentences';
import { useCompanion } from '../stores/companions';
import { useChatStore } from './chatStore';
import { withoutMarks } from './messageParts';

/** Announces each new message of a companion to screen readers, on every screen. */
export function NewLine() {
  const t = useT();
  const line = useChatStore(({ newest }) => newest);
  const name = useCompanion(line?.characterId)?.name ?? t('Companion');
  return (
    <ScreenReaderText aria-live="polite" about={line?.id}>
      {line ? withLabel(name, withoutMarks(line.text)) : ''}
    </ScreenReaderText>
  );
}
