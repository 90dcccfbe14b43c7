// A tap on something that has only just come does not count in the menus, because nobody can have seen it yet. Where a
// tool was faster than any player, it does as a player would: it looks again, and taps again.
import type { Page } from 'playwright-core';
import { setFields } from '../src/game/core/records';

declare global {
  var tapWasMissed: boolean | undefined;
}

const FIRST_LOOK_MS = 100;

export async function tapLikeAPlayer(page: Page): Promise<void> {
  await page.addInitScript(noteMissedTaps);
  const [frame, { mouse }] = [page.mainFrame(), page];
  const { click, tap, press } = frame;
  const { down } = mouse;
  const again =
    <Values extends unknown[]>(
      act: (...values: Values) => Promise<void>,
      target: object,
      letGo = async () => {},
    ) =>
    async (...values: Values) => {
      await act.apply(target, values);
      // Ever longer: a question takes no answer from who hammers on.
      for (let lookMs = FIRST_LOOK_MS; await wasMissed(page); lookMs *= 2) {
        await letGo();
        await page.waitForTimeout(lookMs);
        await act.apply(target, values);
      }
    };
  setFields(frame, { click: again(click, frame), tap: again(tap, frame), press: again(press, frame) });
  setFields(mouse, { down: again(down, mouse, () => mouse.up()) });
}

function wasMissed(page: Page): Promise<boolean | undefined> {
  return page.evaluate(() => globalThis.tapWasMissed).catch(() => false);
}

/** The menus stop such a tap between the window and the document. */
function noteMissedTaps(): void {
  const note = (place: EventTarget, type: string, isMissed: boolean) =>
    place.addEventListener(
      type,
      () => {
        globalThis.tapWasMissed = isMissed;
      },
      true,
    );
  note(window, 'keydown', false);
  for (const type of ['pointerdown', 'click']) {
    note(window, type, true);
    note(document, type, false);
  }
}
