import type { Page } from 'playwright-core';
import { recordingOf } from './microphone';

declare global {
  interface Window {
    /** Plays a recording into the microphone. Resolves when it ends. */
    sayAsUser(wav: string): Promise<void>;
  }
}

/**
 * A simulated user who speaks when a test asks for it, however long the companion's greeting took.
 * Replaces the microphone of a page.
 */
export class SpeakingUser {
  private constructor(private readonly page: Page) {}

  static async on(page: Page): Promise<SpeakingUser> {
    await page.evaluate(replaceMicrophone);
    return new SpeakingUser(page);
  }

  /** Says a text, which recognisers know from `recordingOf`. Resolves when it ends. */
  say(text: string): Promise<void> {
    const wav = Buffer.from(recordingOf(text)).toString('base64');
    return this.page.evaluate((wav) => window.sayAsUser(wav), wav);
  }
}

// This function runs in the page, so it can't use names from this file.
function replaceMicrophone(): void {
  const context = new AudioContext();
  const voice = new GainNode(context);
  navigator.mediaDevices.getUserMedia = async () => {
    const microphone = new MediaStreamAudioDestinationNode(context, { channelCount: 1 });
    voice.connect(microphone);
    return microphone.stream;
  };
  window.sayAsUser = async (wav) => {
    const bytes = Uint8Array.from(atob(wav), (letter) => letter.charCodeAt(0));
    const buffer = await context.decodeAudioData(bytes.buffer);
    const source = new AudioBufferSourceNode(context, { buffer });
    source.connect(voice);
    source.start();
    await new Promise((resolve) => {
      source.onended = resolve;
    });
  };
}
