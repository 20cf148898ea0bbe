import { useSyncExternalStore } from 'react';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { Swatches } from '../components/Swatches';
import { resolveMode, subscribeSystemTheme } from '../components/theme';
import { useT } from '../i18n/lang';
import { usePreference } from '../stores/preferences';
import { BackgroundRows } from './background/BackgroundRows';

const halves = (first: string, second: string) =>
  `linear-gradient(135deg, ${first} 49.5%, ${second} 50.5%)`;

export function ThemeGroup() {
  const t = useT();
  const [mode, setMode] = usePreference('theme_mode');
  const worn = useSyncExternalStore(subscribeSystemTheme, () => resolveMode(mode));
  return (
    <Group title={t('Theme')} data-tutorial="theme-group">
      <Row label={t('Theme')}>
        <Swatches
          size="lg"
          aria-label={t('Theme')}
          value={worn}
          swatches={[
            { value: 'midnight', name: t('Midnight'), look: halves('#04070f', '#7fb0ff') },
            { value: 'ice', name: t('Ice'), look: halves('#f3f8ff', '#7fb0ff') },
            { value: 'acorn', name: t('Acorn'), look: halves('#f8f3ea', '#ad8a63') },
            { value: 'mint', name: t('Mint'), look: halves('#eff8f2', '#57b47c') },
          ]}
          onPick={(picked) => {
            if (picked !== mode) void setMode(picked);
          }}
        />
      </Row>
      <BackgroundRows />
    </Group>
  );
}
