import type { CreationStage } from '#shared/creation';
import { type Message, msg } from '#shared/i18n/message';
import { Button } from '../components/Button';
import { KezPixelMark } from '../components/KezPixelMark';
import { PercentBar } from '../components/PercentBar';
import { TextButton } from '../components/TextButton';
import { userFacingDetail } from '../errors/userFacingError';
import { useT } from '../i18n/lang';
import styles from '../onboarding/Panel.module.css';
import { CAST_ERROR_COPY } from './castErrorCopy';
import type { useUniqueCasting } from './useUniqueCasting';

const DETAIL_LIMIT = 200;

const STAGE_COPY: Readonly<Record<CreationStage, Message>> = {
  sheet: msg('Finding someone for you…'),
  portrait: msg('Seeing their face…'),
  skin: msg("Sorting out what they'll wear…"),
  persona: msg('Hearing their story…'),
  saving: msg('Bringing them over…'),
};

interface CastingPanelProps {
  casting: ReturnType<typeof useUniqueCasting>;
  onBack: () => void;
}

/** The progress of creating a companion, or why it has failed. */
export function CastingPanel({ casting, onBack }: CastingPanelProps) {
  const t = useT();
  const { failure, percent, stage, portraitFailed, skinFailed } = casting;
  if (failure) {
    const { title, body } = CAST_ERROR_COPY[failure.code];
    const detail = userFacingDetail(failure.message);
    return (
      <div className={styles.sheet}>
        <div className={styles.panel} role="alert">
          <h2>{t(title)}</h2>
          <p>{t(body)}</p>
          {detail && (
            <p className={styles.note} data-tip={detail}>
              {detail.length > DETAIL_LIMIT ? `${detail.slice(0, DETAIL_LIMIT)}…` : detail}
            </p>
          )}
          <Button kind="accent" size="lg" fullWidth onClick={casting.retry}>
            {t('Try again')}
          </Button>
          <TextButton onClick={onBack}>{t('Back')}</TextButton>
        </div>
      </div>
    );
  }
  return (
    <div className={styles.waiting}>
      <KezPixelMark height={44} />
      <PercentBar value={percent} hideLabel />
      <p role="status">{t(STAGE_COPY[stage])}</p>
      {(portraitFailed || skinFailed) && (
        <p className={styles.note}>
          {portraitFailed
            ? t('Image generation failed. Continuing without a portrait.')
            : t('Skin generation failed. Continuing with the default skin.')}
        </p>
      )}
    </div>
  );
}
