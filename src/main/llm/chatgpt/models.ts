import { z } from 'zod';
import type { ChatgptModel } from '#shared/chatgpt';
import { isRecord } from '#shared/json';
import { modelVision, type VisionFlag } from '#shared/models';

const text = z.string().trim().min(1);

const effort = z.union([z.string(), z.object({ effort: z.string() }).transform((l) => l.effort)]);

const OfferedModelSchema = z
  .object({
    visibility: z.literal('list'),
    slug: text,
    display_name: text.optional().catch(undefined),
    supported_reasoning_levels: z.array(z.unknown()).catch([]),
    default_reasoning_level: z.string().nullable().catch(null),
    input_modalities: z.array(z.unknown()).nullable().catch(null),
  })
  .transform(
    (model): ChatgptModel => ({
      slug: model.slug,
      display_name: model.display_name ?? model.slug,
      reasoning_levels: model.supported_reasoning_levels.flatMap(
        (level) => effort.safeParse(level).data ?? [],
      ),
      default_reasoning_level: model.default_reasoning_level,
      accepts_images: model.input_modalities?.includes('image') ?? null,
    }),
  );

/** Reads the models from an account's list, or from the plain list of the OpenAI API. */
export function parseChatgptModels(body: unknown): ChatgptModel[] {
  const { models, data } = isRecord(body) ? body : {};
  if (Array.isArray(models)) {
    return models.flatMap((model) => OfferedModelSchema.safeParse(model).data ?? []);
  }
  const ids = (Array.isArray(data) ? data : [])
    .map((model) => String(model?.id ?? '').trim())
    .filter(isResponsesChatModelId);
  return [...new Set(ids)].map((slug) => ({
    slug,
    display_name: slug,
    reasoning_levels: [],
    default_reasoning_level: null,
    accepts_images: null,
  }));
}

const OTHER_PURPOSES =
  /tts|audio|realtime|transcribe|search|image|embedding|instruct|codex|oss|moderation|deep-research|computer-use/i;

const isResponsesChatModelId = (id: string): boolean =>
  /^(gpt-|o)\d/i.test(id) && !OTHER_PURPOSES.test(id) && !/-\d{4}-\d{2}-\d{2}$/.test(id);

/** Returns the lowest effort that a model offers, because the player is waiting. */
export const pickReasoningEffort = (levels: readonly string[]): string | null =>
  ['low', 'minimal', 'none'].find((level) => levels.includes(level)) ?? levels[0] ?? null;

export function chatgptModelVision(model: string, offered: readonly ChatgptModel[]): VisionFlag {
  const known = offered.find(({ slug }) => slug === model)?.accepts_images;
  return known === undefined || known === null
    ? modelVision('chatgpt', model)
    : known
      ? 'yes'
      : 'no';
}

/** The models that each account offered when it was last asked. */
const cached = new Map<string, ChatgptModel[]>();

export const cachedModelsOf = (accountId: string): ChatgptModel[] => cached.get(accountId) ?? [];
export const cacheModels = (accountId: string, models: ChatgptModel[]) =>
  void cached.set(accountId, models);
export const forgetModels = (accountId: string) => void cached.delete(accountId);
