import { findListed, type ModelListing } from '#shared/models';
import { Select } from '../components/Select';
import { useT } from '../i18n/lang';

interface ModelSelectProps {
  /** The current model, even if it isn't offered. */
  model: string;
  offered: ModelListing['models'];
  onPick: (model: string) => void;
}

export function ModelSelect({ model, offered, onPick }: ModelSelectProps) {
  const t = useT();
  const current = findListed(offered, model);
  const models = current ? offered : [{ id: model, vision: 'unknown' as const }, ...offered];
  return (
    <Select
      aria-label={t('Model')}
      value={current?.id ?? model}
      disabled={offered.length === 0}
      title={
        current?.vision === 'no'
          ? t('This model cannot see images. Screen sharing and Draw! need a vision model.')
          : undefined
      }
      options={models.map(({ id, vision, ...more }) => {
        const label = ('label' in more && more.label) || id;
        return {
          value: id,
          label: vision === 'no' ? t('{model} (no vision)', { model: label }) : label,
        };
      })}
      onChange={onPick}
    />
  );
}
