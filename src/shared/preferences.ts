import { z } from 'zod';

/**
 * The possible relationships between a companion and the user, with the labels of the
 * questionnaire.
 */
export const COMPANION_DYNAMICS = [
  { value: 'partner-in-crime', label: 'A partner in crime' },
  { value: 'caretaker', label: 'Someone to look after me' },
  { value: 'protege', label: 'Someone to look after' },
  { value: 'chill-friend', label: 'Someone chill to hang out with' },
  { value: 'challenger', label: 'Someone who pushes me' },
] as const;

export const CompanionDynamicSchema = z.enum(COMPANION_DYNAMICS.map(({ value }) => value));
export type CompanionDynamic = z.infer<typeof CompanionDynamicSchema>;

const answers = {
  companion_age_range: z.enum(['young-adult', 'adult', 'mature', 'elder', 'timeless']).nullable(),
  art_style: z.enum(['chibi', 'anime', 'celshaded', 'cartoon', '3d']).nullable(),
  /** Ordered by preference. An empty list means "Surprise me"; `null` is no answer yet. */
  companion_dynamics: z.array(CompanionDynamicSchema).nullable(),
};

/** The user's answers about the companions that they like. */
export const UserPreferencesSchema = z.object({
  companion_age_range: answers.companion_age_range.default(null),
  art_style: answers.art_style.default(null),
  companion_dynamics: answers.companion_dynamics.default(null),
  completed_at: z.string().nullable().default(null),
});
export type UserPreferences = z.infer<typeof UserPreferencesSchema>;

export const UserPreferencesPatchSchema = z.object(answers).partial();
export type UserPreferencesPatch = z.infer<typeof UserPreferencesPatchSchema>;

/** The questions, in the order in which they are asked. */
export const PREF_QUESTIONS = ['companion_age_range', 'companion_dynamics', 'art_style'] as const;
export type PrefQuestion = (typeof PREF_QUESTIONS)[number];

export function missingPrefQuestions(profile?: Partial<UserPreferences> | null): PrefQuestion[] {
  return PREF_QUESTIONS.filter((question) => profile?.[question] == null);
}
