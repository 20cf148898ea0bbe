import { Button } from '../components/Button';
import { Group } from '../components/Group';
import { Row } from '../components/Row';
import { useT } from '../i18n/lang';
import { wayTo } from '../stores/uiStore';

/** A button to the playtime screen. */
export function AiGroup() {
  const t = useT();
  return (
    <Group title={t('AI')}>
      <Row label={t('Brain, voice and plan')}>
        <Button kind="secondary" size="sm" {...wayTo({ kind: 'credits' })}>
          {t('Open Playtime')}
        </Button>
      </Row>
    </Group>
  );
}
