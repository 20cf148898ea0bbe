import { type CharacterSheet, castSheet, rollFields, stripFences, writeSheet } from 'lorewright';
import type { Character } from '#shared/character';
import type { CompanionGender } from '#shared/creation';
import { isRecord } from '#shared/json';
import type { CompanionDynamic, UserPreferences } from '#shared/preferences';
import { getClient } from '../../hosted/client';
import { hostedApiUrl } from '../../hosted/hosted';
import { withTimeout } from '../../hosted/withTimeout';
import { buildLlmProvider } from '../../llm/provider';
import { request } from '../../service/request';
import { assignedVoiceId } from '../voice/assigned';

const SHEET_TIMEOUT_MS = 60_000;
const SHEET_MAX_TOKENS = 4096;
const PUBLIC_NAMES_TIMEOUT_MS = 3000;
const PUBLIC_NAMES_MAX = 1000;

export interface Casting {
  gender: CompanionGender;
  dynamic: CompanionDynamic;
  userProfile: UserPreferences;
  /** The new companion must not share her name, voice or life with any of these. */
  others: readonly Character[];
  signal: AbortSignal;
}

const castingOptions = ({ gender, dynamic, userProfile, others }: Casting) => ({
  gender,
  dynamic,
  userProfile,
  takenVoiceIds: others.flatMap((other) => assignedVoiceId(other) ?? []),
  avoidNames: others.map(({ name }) => name),
  takenLives: others.flatMap(({ metadata }) => lifeIn(metadata.lorewright_sheet) ?? []),
});

const lifeIn = (sheet: unknown): string | undefined =>
  isRecord(sheet) && typeof sheet.life === 'string' ? sheet.life : undefined;

/** Rolls a new character and has the hosted service write her sheet. */
export async function castSheetViaProxy(
  casting: Casting,
  accessToken: string,
): Promise<CharacterSheet> {
  const { gender, userProfile, signal } = casting;
  const rolled = rollFields(castingOptions(casting));
  return writeSheet(rolled, async (retryError) => {
    const { ok, status, json } = await request(`${hostedApiUrl()}/free/lorewright`, {
      accessToken,
      body: { rolled, gender, userProfile, retryError },
      signal,
      timeoutMs: SHEET_TIMEOUT_MS,
    });
    if (!ok) throw new Error(`lorewright request failed: HTTP ${status}`);
    const { content } = (json ?? {}) as { content?: { type: string; text?: unknown }[] };
    const block = content?.find(({ type, text }) => type === 'text' && typeof text === 'string');
    return stripFences(String(block?.text ?? ''));
  });
}

/** Rolls a new character and has the user's own model write her sheet. */
export async function castSheetLocal(casting: Casting): Promise<CharacterSheet> {
  const [excludeNames, provider] = await Promise.all([publicNames(), buildLlmProvider()]);
  const { sheet } = await castSheet({
    ...castingOptions(casting),
    excludeNames,
    llm: async ({ system, user, maxTokens = SHEET_MAX_TOKENS }) => {
      const { text } = await provider.call({
        system,
        messages: [{ role: 'user', content: user }],
        maxTokens,
        timeoutMs: SHEET_TIMEOUT_MS,
        signal: casting.signal,
      });
      return text;
    },
  });
  return sheet;
}

/** Returns the names of shared companions, or none if that takes too long. */
async function publicNames(): Promise<string[]> {
  try {
    const client = await getClient();
    const { data } = await withTimeout(
      'public names',
      (signal) =>
        client
          .from('characters')
          .select('name')
          .eq('shared', true)
          .limit(PUBLIC_NAMES_MAX)
          .retry(false)
          .abortSignal(signal),
      PUBLIC_NAMES_TIMEOUT_MS,
    );
    return (data ?? []).map(({ name }) => String(name));
  } catch {
    return [];
  }
}
