import { useEffect, useRef, useState } from 'react';
import { kez } from '../../link/kez';
import { recognisersFor } from '../controller/listening';
import { useVoiceStore } from '../controller/voiceStore';
import {
  isVoiceModelReady,
  prefetchInProgress,
  prefetchPct,
  prefetchVoiceModel,
} from '../hearing/model';

export type VoiceModuleState = 'checking' | 'consent' | 'installing' | 'failed' | 'ready';

/** The language whose recogniser has to come before the user can be understood; null if none has. */
export async function missingRecogniser(): Promise<string | null> {
  const config = await kez.getConfig().catch(() => null);
  const { localModel, localEngine, localIsSpare } = await recognisersFor(config);
  if (localModel === 'none' || localIsSpare || localEngine === 'sensevoice') return null;
  const language = config?.chat_language ?? 'en';
  return (await isVoiceModelReady(language)) ? null : language;
}

/** Sees to it that the user can be understood, as before a companion is called. */
export function useVoiceModule(characterId = '') {
  const [state, setState] = useState<VoiceModuleState>('checking');
  const [percent, setPercent] = useState(0);
  const language = useRef('en');
  const run = useRef(0);

  async function install() {
    const mine = run.current;
    const ifMine = (state: VoiceModuleState) => () => {
      if (mine === run.current) setState(state);
    };
    setState('installing');
    setPercent(prefetchPct());
    await prefetchVoiceModel(language.current, setPercent).then(ifMine('ready'), ifMine('failed'));
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: it asks once for each companion
  useEffect(() => {
    const mine = ++run.current;
    const look = async (): Promise<VoiceModuleState | null> => {
      if (useVoiceStore.getState().participants.includes(characterId)) return 'ready';
      const missing = await missingRecogniser();
      if (missing === null) return 'ready';
      language.current = missing;
      return prefetchInProgress() ? null : 'consent';
    };
    setState('checking');
    void look().then((found) => {
      if (mine !== run.current) return;
      if (found) setState(found);
      else void install();
    });
    return () => {
      run.current++;
    };
  }, [characterId]);

  return { state, percent, install };
}
