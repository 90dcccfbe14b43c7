// The three ways to give an answer: dials, a keypad, and crystals that sing.
import type { Lifetime } from '../../../base/platform/lifetime';
import { sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { classes } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import { CRYSTAL_COLOURS } from '../../../game/meta/haunted/floor';
import type { Answer } from '../../../game/meta/haunted/hall';
import { CODE_LENGTH, CRYSTALS } from '../../../game/meta/haunted/secrets';
import { type HallData, SYMBOLS } from '../../../game/meta/save/parts/haunted';
import { thingHTML } from '../pictures';
import { symbolHTML } from './symbols';

/**
 * Each widget takes a panel, keeps what the player has entered in closure variables, and returns a
 * function that draws that state as markup. A press changes the variables and asks the panel to
 * redraw, and a finished attempt goes to the panel's answer, which says whether the lock opened.
 * The song alone reads the hall's data, for the melody it has to sing. Listeners and timers hang
 * on the panel's lifetime, so they end with it.
 */
interface LockPanel {
  lifetime: Lifetime;
  data: HallData;
  redraw(): void;
  tell(message: string): void;
  /** True when the lock opened. */
  answer(answer: Answer): boolean;
}

export type Widget = (panel: LockPanel) => () => Markup;

/**
 * In milliseconds. A note takes longer than its glow, so a crystal is dark for 650 - 380 = 270 ms
 * before the next one, and the same crystal twice in a row still shows as two flashes.
 */
export const SONG_MS = { afterOpening: 300, firstNote: 500, perNote: 650, glow: 380 };
/**
 * The playback rate rises with the crystal's place in the row: the first sounds at 0.8, the fourth
 * at 0.8 + 3 * 0.22 = 1.46.
 */
const NOTE_RATE = { lowest: 0.8, step: 0.22 };
const UPPER_KEYS = [1, 2, 3, 4, 5, 6, 7, 8, 9];

/**
 * Wraps a change into a press handler. The old message is cleared before the change runs, so a
 * message that the change itself brings about is not wiped, and the redraw comes last to show the
 * new state.
 */
function clicking(panel: LockPanel, change: () => unknown): () => void {
  return () => {
    sfxPlay('shard', { vol: 0.4 });
    panel.tell('');
    change();
    panel.redraw();
  };
}

export const dials: Widget = (panel) => {
  const turns = Array.from({ length: CODE_LENGTH.dials }, () => 0);
  const turn = (dial: number, by: number) =>
    clicking(panel, () => {
      // The length is added because % keeps the sign in JavaScript. With 5 symbols, one step back
      // from 0 gives (0 - 1 + 5) % 5 = 4, where -1 % 5 would be no index at all.
      turns[dial] = (turns[dial] + by + SYMBOLS.length) % SYMBOLS.length;
    });
  const dialHTML = (position: number, dial: number) => {
    const symbol = SYMBOLS[position];
    const label = t('haunted.puz.dial', { n: dial + 1, symbol: t(`haunted.symbol.${symbol}`) });
    return html`<div class="hh-dial">
      <button type="button" class="iconbtn up" aria-label=${t('haunted.puz.prev')} @click=${turn(dial, -1)}>${icon('play', 18)}</button>
      <button type="button" class="hh-face" aria-live="polite" aria-label=${label} @click=${turn(dial, 1)}>${symbolHTML(symbol)}</button>
      <button type="button" class="iconbtn down" aria-label=${t('haunted.puz.next')} @click=${turn(dial, 1)}>${icon('play', 18)}</button>
    </div>`;
  };
  const unlock = () => panel.answer(turns.map((position) => SYMBOLS[position]));
  return () => html`<div class="hh-row">${turns.map(dialHTML)}</div>
    <button type="button" class="btn primary" @click=${unlock}>${t('haunted.puz.unlock')}</button>`;
};

export const keypad: Widget = (panel) => {
  // The handlers below share this one array, so it is changed in place and never replaced. A wrong
  // code stays in it until the player clears or deletes it.
  const digits: number[] = [];
  const isFull = () => digits.length === CODE_LENGTH.paw;
  const type = (digit: number) => clicking(panel, () => isFull() || digits.push(digit));
  // With too few digits this still clicks and clears the message, but no answer is given.
  const enter = clicking(panel, () => isFull() && panel.answer(digits));
  const key = (label: string | number, press: () => void, look = '') =>
    html`<button type="button" class="btn ${look}" @click=${press}><span data-fit>${label}</span></button>`;
  // Listening on the window lets digits be typed wherever the focus is. The handlers made for the
  // buttons are called directly, so both ways obey the same limit on length.
  panel.lifetime.listen(window, 'keydown', ({ key: pressed, target }) => {
    if (/^\d$/.test(pressed)) type(Number(pressed))();
    else if (pressed === 'Backspace') clicking(panel, () => digits.pop())();
    // On a button the key already presses that button.
    else if (pressed === 'Enter' && !(target instanceof HTMLButtonElement)) enter();
  });
  return () => html`<output class="hh-row">${Array.from({ length: CODE_LENGTH.paw }, (_, cell) => html`<b class="hh-cell">${digits[cell]}</b>`)}</output>
    <div class="hh-keys">
      ${UPPER_KEYS.map((digit) => key(digit, type(digit)))}
      ${key(
        t('haunted.puz.clear'),
        clicking(panel, () => digits.splice(0)),
        'plain',
      )}
      ${key(0, type(0))}
      ${key(t('haunted.puz.enter'), enter, 'primary')}
    </div>`;
};

export const song: Widget = (panel) => {
  const { lifetime, data } = panel;
  const played: number[] = [];
  let glowing: number | undefined;
  // Does nothing until the first note, so that ring can call it without a check.
  let endGlow = () => {};
  let isSinging = false;

  function ring(tile: number): void {
    sfxPlay('shard', { vol: 0.7, rate: NOTE_RATE.lowest + NOTE_RATE.step * tile });
    // The former glow's timer has to go first. Otherwise a crystal rung 200 ms after another would
    // be put out by the old timer after 180 ms instead of 380.
    endGlow();
    glowing = tile;
    endGlow = lifetime.after(SONG_MS.glow, () => {
      glowing = undefined;
      panel.redraw();
    });
    panel.redraw();
  }

  async function listen(): Promise<void> {
    // One song at a time: a second press would mix two melodies. The same flag makes play ignore
    // the crystals until the last note's time is over.
    if (isSinging) return;
    isSinging = true;
    played.length = 0;
    panel.tell(t('haunted.puz.listening'));
    await lifetime.wait(SONG_MS.firstNote);
    for (const tile of data.melody) {
      ring(tile);
      await lifetime.wait(SONG_MS.perNote);
    }
    isSinging = false;
    panel.tell(t('haunted.puz.yourTurn'));
  }

  function play(tile: number): void {
    if (isSinging) return;
    ring(tile);
    played.push(tile);
    // The splice empties the list while handing over its notes, so the next try begins at nothing
    // whether or not this one was right.
    if (played.length === data.melody.length && !panel.answer(played.splice(0)))
      panel.tell(t('haunted.puz.notQuite'));
  }

  const crystalHTML = (colour: (typeof CRYSTALS)[number], tile: number) =>
    html`<button type="button" class=${classes('hh-crystal', glowing === tile && 'glowing')} style="--c:${CRYSTAL_COLOURS[colour]}"
      aria-label=${t('haunted.puz.crystal', { color: t(`haunted.color.${colour}`) })} @click=${() => play(tile)}>${thingHTML(`gem_${colour}`)}</button>`;
  // The song begins by itself. Its first note sounds after 300 + 500 = 800 ms, since listen waits
  // once more before it.
  lifetime.after(SONG_MS.afterOpening, listen);
  // The glowing crystal's colour is also put into words for screen readers. It is compared with
  // undefined because 0, the first crystal, is a valid value.
  return () => html`<div class=${classes('hh-row', isSinging && 'singing')}>${CRYSTALS.map(crystalHTML)}</div>
    <span class="sr-only" aria-live="assertive">${glowing !== undefined && t(`haunted.color.${CRYSTALS[glowing]}`)}</span>
    <button type="button" class="btn" @click=${listen}>${icon('sound', 20)}${t('haunted.puz.listen')}</button>`;
};
