import { PROVIDER_LABELS, type ProviderKind, SHOWN_PROVIDERS } from '#shared/models';
import { useT } from '../i18n/lang';
import { Select } from './Select';

interface ProviderSelectProps {
  value: ProviderKind;
  onChange: (kind: ProviderKind) => void;
  /** For a row of other controls. */
  compact?: boolean;
  exclude?: readonly ProviderKind[];
  disabled?: boolean;
}

/**
 * A choice of the AI provider. The current one stays in the list, even if it is no longer offered.
 */
export function ProviderSelect({
  value,
  onChange,
  compact,
  exclude,
  disabled,
}: ProviderSelectProps) {
  const t = useT();
  const offered = SHOWN_PROVIDERS.filter((kind) => kind === value || !exclude?.includes(kind));
  const kinds = new Set<ProviderKind>([...offered, value]);
  return (
    <Select
      aria-label={t('Choose a model provider')}
      kind={compact ? 'button' : 'field'}
      value={value}
      disabled={disabled}
      options={[...kinds].map((kind) => ({ value: kind, label: t(PROVIDER_LABELS[kind]) }))}
      onChange={onChange}
    />
  );
}
