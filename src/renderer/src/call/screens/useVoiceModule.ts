import { useEffect, useRef, useState } from 'react';
import { spokenLanguage } from '#shared/chatLanguage';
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

/**
 * Returns the language whose speech model must be downloaded before a call; `null` if none must.
 */
export async function missingRecogniser(): Promise<string | null> {
  const config = await kez.getConfig().catch(() => null);
  const { localModel, localEngine, localIsSpare } = await recognisersFor(config);
  if (localModel === 'none' || localIsSpare || localEngine === 'sensevoice') return null;
  const language = spokenLanguage(config ?? {});
  return (await isVoiceModelReady(language)) ? null : language;
}

/** Prepares speech recognition before a companion is called. */
export function useVoiceModule(characterId = '') {
  const [state, setState] = useState<VoiceModuleState>('checking');
  const [percent, setPercent] = useState(0);
  const language = useRef('en');
  const run = useRef(0);

  async function install() {
    const ownRun = run.current;
    const setIfCurrent = (state: VoiceModuleState) => () => {
      if (ownRun === run.current) setState(state);
    };
    setState('installing');
    setPercent(prefetchPct());
    await prefetchVoiceModel(language.current, setPercent).then(
      setIfCurrent('ready'),
      setIfCurrent('failed'),
    );
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: it runs once for each companion
  useEffect(() => {
    const ownRun = ++run.current;
    const check = async (): Promise<VoiceModuleState | null> => {
      if (useVoiceStore.getState().participants.includes(characterId)) return 'ready';
      const missing = await missingRecogniser();
      if (missing === null) return 'ready';
      language.current = missing;
      return prefetchInProgress() ? null : 'consent';
    };
    setState('checking');
    void check().then((found) => {
      if (ownRun !== run.current) return;
      if (found) setState(found);
      else void install();
    });
    return () => {
      run.current++;
    };
  }, [characterId]);

  return { state, percent, install };
}
