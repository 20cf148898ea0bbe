export const ROOM_PRESET_IDS = ['cozy', 'gamer', 'forest'] as const;

/** The fabric patterns that are drawn by code, in the order that the editor shows them. */
export const CODE_PATTERN_IDS = [
  'pinstripe',
  'wide_stripe',
  'breton',
  'polka',
  'gingham',
  'buffalo',
  'checker',
  'grid',
  'hex',
  'stars4',
  'seigaiha',
  'plaid',
  'herringbone',
] as const;

export const WIDGET_KINDS = ['clock', 'date', 'text', 'progress'] as const;

export const WIDGET_SETTING_KEYS = [
  'position',
  'font',
  'color',
  'size',
  'weight',
  'opacity',
  'shadow',
  'align',
  'hour12',
  'pad',
  'seconds',
  'ampm',
  'date',
  'text',
  'span',
] as const;
