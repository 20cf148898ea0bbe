import type { CompanionGender } from '#shared/creation';
import { type Message, msg } from '#shared/i18n/message';
import type { UserPreferences } from '#shared/preferences';

export type AgeRange = NonNullable<UserPreferences['companion_age_range']>;
export type ArtStyle = NonNullable<UserPreferences['art_style']>;

type Options<V> = readonly { value: V; label: Message }[];

export const AGE_OPTIONS: Options<AgeRange> = [
  { value: 'young-adult', label: msg('Young adult') },
  { value: 'adult', label: msg('Adult') },
  { value: 'mature', label: msg('Mature') },
  { value: 'elder', label: msg('Elder') },
  { value: 'timeless', label: msg('Timeless') },
];

export const GENDER_OPTIONS: Options<CompanionGender> = [
  { value: 'female', label: msg('Feminine') },
  { value: 'male', label: msg('Masculine') },
  { value: 'other', label: msg('Nonbinary') },
];

export const ART_OPTIONS: Options<ArtStyle> = [
  { value: 'chibi', label: msg('Round chibi') },
  { value: 'anime', label: msg('Anime') },
  { value: 'celshaded', label: msg('Cel-shaded') },
  { value: 'cartoon', label: msg('Cartoon') },
  { value: '3d', label: msg('3D') },
];
