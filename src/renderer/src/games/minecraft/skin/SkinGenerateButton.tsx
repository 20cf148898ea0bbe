import type { Character } from '#shared/character';
import { Button } from '../../../components/Button';
import { SparkleIcon } from '../../../components/icons';
import { StatusLine } from '../../../components/StatusLine';
import { useT } from '../../../i18n/lang';
import { useSkinGenerate } from './generation';

/** A button that generates a skin from a companion's portrait, with the result. */
export function SkinGenerateButton({ companion }: { companion: Character }) {
  const t = useT();
  const { isOffered, isFirst, isRunning, isInGame, note, run } = useSkinGenerate(companion);
  if (!isOffered) return null;
  const label = isFirst ? t('Generate Minecraft skin') : t('Regenerate skin');
  return (
    <>
      <Button
        kind="quiet"
        icon={<SparkleIcon size={16} />}
        busy={isRunning}
        aria-disabled={isInGame}
        onClick={run}
      >
        {isRunning ? t('Making skin…') : label}
      </Button>
      {note && <StatusLine state={note.state}>{note.text}</StatusLine>}
    </>
  );
}
