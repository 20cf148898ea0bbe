import { DECLINED_LINE } from '#shared/declined';
import { FAILURE_LINE } from '#shared/failureLine';
import type { BotInit } from '#shared/games/botMessages';
import type { GameId } from '#shared/games/names';
import { facesEnabled } from '../../avatars/faces/developerPacks';
import { facePaletteForCharacterName } from '../../avatars/faces/facepacks';
import { getCharacter } from '../../companions/characters';
import { companionLanguageFor } from '../../companions/chatLanguage';
import { loadConfig } from '../../config/store';
import { translate } from '../../conversation/labelTranslator';
import { recall } from '../../conversation/memory';
import { readGoals } from '../../conversation/nextStep/goals';
import { readOpenPlan } from '../../conversation/nextStep/ledger';
import { resolveWebSearchSettings } from '../../conversation/webOfChat';
import { buildLaunchContinuity } from '../../history/continuity';
import { readKnowledgeForPrompt } from '../../knowledge/store';
import { paths } from '../../profile/paths';
import { settlesWithin } from '../../service/settlesWithin';
import { fillPersonaPlaceholders } from '../../talk/personaPlaceholders';

/** Returns the result of `work`, or `fallback` if it fails or takes longer than `ms`. */
async function withFallback<T, U>(work: Promise<T>, ms: number, fallback: U): Promise<T | U> {
  return (await settlesWithin(work, ms)) ? work.catch(() => fallback) : fallback;
}

/** Returns what a bot needs to know about its companion, the user and their history. */
export async function aboutCompanion(id: string, game: GameId) {
  const [character, config] = await Promise.all([getCharacter(id), loadConfig()]);
  if (!character) throw new Error(`Character not found: ${id}`);
  const names = { userName: config.preferred_name, charName: character.name };
  const [continuity, knowledge, memory, goals, plan, palette] = await Promise.all([
    withFallback(buildLaunchContinuity(id), 4000, null),
    withFallback(readKnowledgeForPrompt(id, names), 2000, ''),
    withFallback(recall(id), 2000, { notes: '', ofToday: '' }),
    withFallback(readGoals(paths.memoryDir(id), game), 1000, []),
    withFallback(readOpenPlan(paths.memoryDir(id), { game }), 1000, undefined),
    facesEnabled()
      ? withFallback(facePaletteForCharacterName(character.name), 1000, undefined)
      : null,
  ]);
  const { language, adopted } = companionLanguageFor(character, config);
  const { source, expanded } = character.persona;
  return {
    character: {
      ...character,
      persona: {
        source: fillPersonaPlaceholders(source, names),
        expanded: fillPersonaPlaceholders(expanded, names),
      },
    },
    mc_username: config.mc_username.trim(),
    preferred_name: config.preferred_name.trim(),
    visionMode: config.vision_mode,
    realisticTyping: config.realistic_typing,
    chatLanguage: language,
    languageAdopted: adopted,
    continuity,
    knowledge,
    memory: [memory.notes, memory.ofToday].join('\n').trim(),
    goals,
    declinedLine: await translate(DECLINED_LINE, config.ui_language),
    failureLine: await translate(FAILURE_LINE, config.ui_language),
    ...(facesEnabled() && { faces: true as const }),
    ...(palette && { facePalette: palette.expressions }),
    ...(plan !== undefined && { nextStepPlan: plan?.step ?? null }),
    ...(plan && !plan.game && { nextStepPlanNotForGame: true as const }),
    webSearch: resolveWebSearchSettings(config),
  } satisfies Partial<BotInit>;
}
