import { companionOf } from '../../stores/companions';

export const nameOf = (characterId: string): string =>
  companionOf(characterId)?.name || 'Companion';
