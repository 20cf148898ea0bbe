import { useRef, useState } from 'react';
import { Row } from '../../components/Row';
import { Slider } from '../../components/Slider';
import { useT } from '../../i18n/lang';
import { percentage } from '../../i18n/sentences';
import { useLeastTint } from '../../stores/leastTint';
import { savePreferences, usePreferences } from '../../stores/preferences';
import { BackgroundImagePicker } from './BackgroundImagePicker';

/** The user's background picture and its visibility. */
export function BackgroundRows() {
  const t = useT();
  const hasImage = usePreferences((preferences) => preferences.background_image !== null);
  const opacity = usePreferences((preferences) => preferences.background_opacity);
  const isTintRaised = (1 - opacity) * 100 < useLeastTint();
  const [error, setError] = useState<string | null>(null);
  return (
    <>
      <Row
        grouped
        label={t('Background')}
        tip={t(
          'Shows your own picture behind the app, under the theme colors. Use the sliders to blend it in.',
        )}
        tipLabel={t('About custom backgrounds')}
        error={error}
      >
        <BackgroundImagePicker onError={setError} />
      </Row>
      {hasImage && (
        <>
          <ShareRow
            label={t('Background visibility')}
            setting="background_opacity"
            min={0}
            hint={
              isTintRaised &&
              t('Any more would make text hard to read. Another theme may allow more.')
            }
          />
          <ShareRow label={t('Background brightness')} setting="background_brightness" min={20} />
        </>
      )}
    </>
  );
}

interface ShareRowProps {
  label: string;
  setting: 'background_opacity' | 'background_brightness';
  min: number;
  hint?: string | false;
}

/** A slider in percent. It applies while it is moved, and saves when released. */
function ShareRow({ label, setting, min, hint }: ShareRowProps) {
  const share = usePreferences((preferences) => preferences[setting]);
  const hasChanged = useRef(false);
  const percent = Math.round(share * 100);
  return (
    <Row label={label} hint={hint}>
      <Slider
        label={label}
        min={min}
        max={100}
        value={percent}
        show={percentage(percent)}
        onChange={(next) => {
          hasChanged.current = true;
          usePreferences.setState({ [setting]: next / 100 });
        }}
        onEnd={() => {
          if (!hasChanged.current) return;
          hasChanged.current = false;
          void savePreferences({ [setting]: usePreferences.getState()[setting] });
        }}
      />
    </Row>
  );
}
