// One recording outside the bank, played on the bank's engine. A media element that begins seconds after the
// tap would be refused by phones, while an engine that runs may start what it likes.
import { report } from '../../../game/core/report';
import { fetchSound, gainInto, sourceInto } from '../web-audio';
import { ctx } from './mixer';

/** Resolves when the recording has ended; at once when it cannot be heard. */
export type Clip = (volume: number) => Promise<void>;

/** Fetches and decodes ahead, and wakes the engine. */
export function prepareClip(path: string): Clip {
  const context = ctx();
  const decoded = context && fetchSound(context, path).catch((error) => report('sfx.clip', error));

  return async (volume) => {
    const buffer = await decoded;
    // On a sleeping engine it would come late, at some later tap.
    if (!buffer || context?.state !== 'running') return;
    const source = sourceInto(gainInto(context.destination, volume), buffer);
    await new Promise((ended) => {
      source.onended = ended;
      source.start();
    });
  };
}
