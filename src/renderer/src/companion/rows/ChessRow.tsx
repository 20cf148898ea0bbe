import type { Character } from '#shared/character';
import {
  type ChessProfile,
  MAX_ELO,
  MIN_ELO,
  STYLE_NOTE_MAX,
  USUAL_ELO,
} from '#shared/chess/profile';
import { Row } from '../../components/Row';
import { Seg } from '../../components/Seg';
import { Slider } from '../../components/Slider';
import { TextField } from '../../components/TextField';
import { useT } from '../../i18n/lang';
import { EditorBlock } from '../editing/EditorBlock';
import { useEditor } from '../editing/useEditor';
import { ProfileRow } from '../ProfileRow';
import { useProfile } from '../profile';

interface Play {
  /** The user has set her strength and style. Otherwise they come from her persona. */
  isCustom: boolean;
  elo: number;
  style: string;
}

function read({ metadata }: Character): Play {
  const { elo, styleNote, source } = (metadata.chess ?? {}) as Partial<ChessProfile>;
  return {
    isCustom: source === 'user',
    elo: typeof elo === 'number' ? elo : USUAL_ELO,
    style: styleNote ?? '',
  };
}

function write(companion: Character, { isCustom, elo, style }: Play): Character {
  const { chess: _, ...metadata } = companion.metadata;
  const chess: ChessProfile = { elo, styleNote: style.trim(), source: 'user' };
  return { ...companion, metadata: isCustom ? { ...metadata, chess } : metadata };
}

/** The companion's strength and style in chess. */
export function ChessRow() {
  const t = useT();
  const { companion, access } = useProfile();
  const tip = t('How {name} plays chess. On Auto, strength and style come from the persona.', {
    name: companion.name,
  });
  if (access.chess === 'edit') return <ChessEditor tip={tip} />;
  const { isCustom, elo } = read(companion);
  const value = isCustom ? t('Custom, Elo {elo}', { elo }) : t('Auto');
  return <ProfileRow row="chess" label={t('Chess')} tip={tip} value={value} />;
}

function ChessEditor({ tip }: { tip: string }) {
  const t = useT();
  const editor = useEditor({ section: 'chess', read, write });
  const { value, change, busy } = editor;
  const { isCustom, elo, style } = value;
  const choice = (
    <Seg<'auto' | 'custom'>
      aria-label={t('Chess profile mode')}
      disabled={busy}
      value={isCustom ? 'custom' : 'auto'}
      options={[
        { value: 'auto', label: t('Auto') },
        { value: 'custom', label: t('Custom') },
      ]}
      onChange={(mode) => change({ ...value, isCustom: mode === 'custom' })}
    />
  );
  return (
    <EditorBlock row="chess" label={t('Chess')} tip={tip} beside={choice} editor={editor}>
      {isCustom && (
        <>
          <Row
            label={t('Strength: Elo {elo}', { elo })}
            hint={t('400 barely knows the rules; 900 casual; 1400 club player; 2000 fierce.')}
            value={
              <Slider
                label={t('Strength: Elo {elo}', { elo })}
                min={MIN_ELO}
                max={MAX_ELO}
                step={50}
                disabled={busy}
                value={elo}
                onChange={(next) => change({ ...value, elo: next })}
              />
            }
          />
          <Row
            tall
            label={t('Play style')}
            value={
              <TextField
                multiline
                rows={3}
                maxLength={STYLE_NOTE_MAX}
                placeholder={t('Aggressive, loves flashy sacrifices, sulks when losing...')}
                aria-label={t('Chess play style')}
                disabled={busy}
                value={style}
                onChange={(next) => change({ ...value, style: next })}
              />
            }
          />
        </>
      )}
    </EditorBlock>
  );
}
