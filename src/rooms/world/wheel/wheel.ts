// The reward wheel of a won Mutation Showdown. The prize is paid at the first press, or when the wheel is closed
// unspun; the turning is only for show.
import './wheel.css';
import { mvNow } from '../../../base/platform/clock';
import { commit, leadCreature, S } from '../../../base/save';
import { creatureArtSrc } from '../../../base/ui/art/creature-pictures';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { answerWhenCalm } from '../../../base/ui/feel/calm';
import { confetti, PARTY_COLOURS } from '../../../base/ui/feel/confetti';
import { html, keyed, type Markup } from '../../../base/ui/html';
import { creatureArtHTML, currencyIconHTML, rewardArtHTML } from '../../../base/ui/markup';
import { resultBannerHTML, resultCardHTML, startResultCounts } from '../../../base/ui/markup/result-card';
import { render } from '../../../base/ui/navigation';
import { closeButtonHTML, type Layer, openLayer, toast } from '../../../base/ui/overlays';
import { richByKey } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { claimSpin, WHEEL_SLICES, type WheelPrize } from '../../../game/meta/world/wheel';
import { SPECIES } from '../../../game/rules/creatures';
import { landingAngle, paintDial, type Sector, type Spin, spinDial } from './dial';
import {
  announcementOf,
  noteOn,
  prizeSectors,
  revealTitle,
  sliceText,
  speciesSectors,
  tilesOf,
} from './slices';

/**
 * Runs the reward wheel from its opening to the result card. One Wheel object holds the state: the
 * steps change it and ask the layer to redraw, and the markup is built anew from its phase. A
 * press claims the prize first, then turns the dial to the sector already decided, and a prize
 * with a reveal turns a second dial of species. Closing the layer claims whatever was not yet
 * claimed, names it if the dial has not, and then runs what comes next.
 */
interface WheelRequest {
  /** Before the match. */
  oldTrophies: number;
  /**
   * Runs after the layer has closed, unless the player chose another match on the card; then
   * `again` runs in its place.
   */
  close(): void;
  again(): void;
}

interface Wheel extends WheelRequest {
  /**
   * Moves forward only. A spin starts in `waiting` alone, and `card` replaces the whole dial.
   */
  phase: 'waiting' | 'turning' | 'landed' | 'card';
  /**
   * Replaced as a whole, never changed in place: the array itself is the key that decides whether
   * the canvas is kept.
   */
  sectors: Sector[];
  hint: string;
  result: string;
  prize?: WheelPrize;
  /**
   * Set when the first turn ends. Until then, closing tells the prize in a toast.
   */
  isAnnounced: boolean;
  /** What follows when the layer closes. */
  next(): void;
}

/** Whole turns and milliseconds: the least, and how many more at most. */
const SPINS = {
  prize: { turns: 9, moreTurns: 4, ms: 6400, moreMs: 900 },
  species: { turns: 6, moreTurns: 3, ms: 3200, moreMs: 500 },
};
const SHOWER = { colors: PARTY_COLOURS, count: 90 };
const PAUSE_MS = { beforeSpecies: 900, afterSpecies: 400 };
/**
 * `quickAbove` is compared with the speed from the dial, so it is in radians for each sixtieth of
 * a second.
 */
const TICK = { quickAbove: 0.12, quickRate: 1.12, hapticEveryMs: 75, stretch: 1.35, springMs: 120 };

export function showMutationWheel(request: WheelRequest): void {
  const hint = t('events.wheel.spinHint');
  const wheel: Wheel = {
    ...request,
    phase: 'waiting',
    sectors: prizeSectors(),
    hint,
    result: '',
    isAnnounced: false,
    next: request.close,
  };
  const layer = openLayer({
    id: 'rewardWheel',
    content: (shown) => (wheel.phase === 'card' ? cardHTML(wheel, shown) : wheelHTML(wheel, shown)),
    onClose() {
      // A stored prize is already paid and must not be claimed again. If the claim fails there is
      // no toast, but what follows still runs.
      const prize = wheel.prize ?? claim();
      if (prize && !wheel.isAnnounced) toast(announcementOf(prize));
      // Looked up at closing time, so that a choice made on the card still counts.
      wheel.next();
    },
  });
  // Needs the open layer, since it looks for the canvas in its element.
  showDial(wheel, layer);
  if (!reducedMotion()) layer.lifetime.add(confetti(SHOWER));
}

/** A page that died while its wheel was waiting pays at its next start. */
export function payOpenSpins(): void {
  // Pays one spin for each round and stops at the first claim that fails.
  for (let prize = claim(); prize; prize = claim()) toast(announcementOf(prize));
  render();
}

function claim(): WheelPrize | undefined {
  const prize = commit((save) => claimSpin(save, mvNow(), Math.random));
  return prize.ok ? prize : undefined;
}

function wheelHTML(wheel: Wheel, layer: Layer): Markup {
  const { phase, sectors, hint, result } = wheel;
  const button =
    phase === 'landed'
      ? html`<button type="button" class="btn yes" autofocus @click=${() => showCard(wheel, layer)}>${richByKey('events.wheel.collect')}</button>`
      : html`<button type="button" class="btn primary" autofocus ?disabled=${phase === 'turning'} @click=${() => spin(wheel, layer)}>${t('events.wheel.spin')}</button>`;
  // The same sectors keep the same canvas, with its painting and its rotation, through each
  // redraw. New sectors bring an empty canvas, which showDial has to paint.
  return html`<div class="modal rw">
    ${closeButtonHTML(layer.close)}
    <div class="rw-dial">${keyed(sectors, html`<canvas></canvas>`)}<i class="rw-pointer"></i><span class="rw-hub">${currencyIconHTML('dna', 26)}</span></div>
    <div class="rw-words">
      <p class="kicker">${t('events.wheel.kicker')}</p>
      <h2 class="ribbon">${t('events.wheel.won')}</h2>
      ${hint && html`<p>${hint}</p>`}
      <p class="rw-result" role="status">${keyed(result, html`<span>${result}</span>`)}</p>
      ${button}
    </div>
  </div>`;
}

function showDial({ sectors }: Wheel, { el, lifetime }: Layer): void {
  const canvas = el.querySelector('canvas');
  if (!canvas) return;
  // Can run again at any time, even in mid-turn: setting the canvas size wipes the old painting
  // and its transform, while the rotation is a style and stays.
  const paint = () => paintDial(canvas, sectors);
  paint();
  // The words wait for a language's own face.
  lifetime.listen(document.fonts, 'loadingdone', paint);
  // Until its picture arrives a sector shows its initial; each late picture repaints the whole
  // dial.
  for (const { picture } of sectors)
    if (picture && !picture.complete) lifetime.listen(picture, 'load', paint);
}

async function spin(wheel: Wheel, layer: Layer): Promise<void> {
  // The phase changes before the first await, so a second press cannot claim another spin.
  if (wheel.phase !== 'waiting') return;
  const prize = claim();
  if (!prize) {
    // With a spin still open the save has refused, and the player may try again. Else another tab has paid it.
    if (!S.wheelSpins) layer.close();
    return;
  }
  // Stored before the turning starts, so that closing in mid-turn finds the prize instead of
  // claiming again.
  setFields(wheel, { prize, phase: 'turning' });
  // Does not settle if the layer closes meanwhile. Nothing below runs then, and the toast at
  // closing names the prize.
  await turn(wheel, layer, prize.idx, SPINS.prize, ticker(layer));
  setFields(wheel, { isAnnounced: true, hint: '' });
  land(wheel, layer, sliceText(WHEEL_SLICES[prize.idx]));
  if (noteOn(prize)) toast(noteOn(prize));
  if (prize.reveal) await revealSpecies(wheel, layer, prize.reveal, revealTitle(WHEEL_SLICES[prize.idx]));
  wheel.phase = 'landed';
  layer.redraw();
  celebrate(prize, layer);
}

async function revealSpecies(
  wheel: Wheel,
  layer: Layer,
  { sp, pool }: NonNullable<WheelPrize['reveal']>,
  hint: string,
): Promise<void> {
  const { sectors, winner } = speciesSectors(sp, pool);
  await layer.lifetime.wait(PAUSE_MS.beforeSpecies);
  // Redraw must follow to put the new canvas in place, and only then can showDial paint it and the
  // turn move it.
  setFields(wheel, { sectors, hint, result: '' });
  layer.redraw();
  showDial(wheel, layer);
  await turn(wheel, layer, winner, SPINS.species);
  land(wheel, layer, SPECIES[sp].name);
  await layer.lifetime.wait(PAUSE_MS.afterSpecies);
}

async function turn(
  { sectors }: Wheel,
  layer: Layer,
  winner: number,
  pace: typeof SPINS.prize,
  onTick?: Spin['onTick'],
): Promise<void> {
  layer.redraw();
  const canvas = layer.el.querySelector('canvas');
  // Only whole turns are added, as a fraction would move the landing. For the prize, a random 0.6
  // gives 9 + floor(2.4) = 11 turns; the range is 9 to 12.
  const angle = landingAngle(winner, sectors.length, pace.turns + Math.floor(Math.random() * pace.moreTurns));
  if (canvas)
    await spinDial(
      canvas,
      sectors.length,
      { angle, ms: pace.ms + Math.random() * pace.moreMs, onTick },
      layer.lifetime,
    );
}

function land(wheel: Wheel, layer: Layer, text: string): void {
  // Adds no second mark to a text that ends in one, be it the plain or the full-width kind.
  wheel.result = /[!！]$/.test(text) ? text : `${text}!`;
  haptic('success');
  layer.redraw();
}

function ticker({ el }: Layer): (speed: number) => void {
  let lastHapticAt = Number.NEGATIVE_INFINITY;
  return (speed) => {
    sfxPlay('wheel_tick', { rate: speed > TICK.quickAbove ? TICK.quickRate : 1 });
    el.querySelector('.rw-pointer')?.animate({ scale: [`1 ${TICK.stretch}`, '1'] }, TICK.springMs);
    // Borders can pass faster than this. The sound and the pointer follow each tick, but the
    // vibration skips those less than 75 ms after the last one.
    if (performance.now() - lastHapticAt < TICK.hapticEveryMs) return;
    lastHapticAt = performance.now();
    haptic('light');
  };
}

function celebrate(prize: WheelPrize, { el }: Layer): void {
  const { idx, reward, reveal } = prize;
  if (reveal && WHEEL_SLICES[idx].gives === 'creature') {
    MV.collection.noteGained(reveal.sp);
    if (!funFlags.on('claimRoad') || !funFlags.on('claimChest')) return;
    const items = [
      { kind: 'creature', label: SPECIES[reveal.sp].name, art: rewardArtHTML(reveal.sp) },
    ] as const;
    MV.progression.reveal({ items, tier: 'epic', title: t('events.wheel.epicTitle') });
  } else if (reward && !noteOn(prize) && funFlags.on('claimRoad')) {
    // An egg that became currency has been explained by its note, so it gets no claim animation.
    MV.progression.playClaim({ reward, from: el.querySelector('.rw-hub') });
  }
}

function showCard(wheel: Wheel, layer: Layer): void {
  wheel.phase = 'card';
  // Puts the card into the layer first; the counts and the buttons below are looked up in it.
  layer.redraw();
  startResultCounts(layer.el, layer.lifetime);
  answerWhenCalm(layer.el.querySelector('.mv-actions'), layer.lifetime);
}

function cardHTML(wheel: Wheel, layer: Layer): Markup {
  const playAgain = () => {
    // Must come before the close, which runs `next`.
    wheel.next = wheel.again;
    layer.close();
  };
  const card = resultCardHTML({
    oldTrophies: wheel.oldTrophies,
    newTrophies: S.trophies,
    reward: wheel.prize?.reward,
    tiles: wheel.prize && tilesOf(wheel.prize),
    buttons: [
      { label: t('events.wheel.home'), isSecondary: true, onPress: layer.close },
      { label: t('modes.result.again'), onPress: playAgain },
    ],
  });
  const winner = leadCreature();
  // Without a lead creature or a measured offset the feet count as centred, at 0.
  const [feetAcross] = (winner && MV.podiumFeet?.offset(creatureArtSrc(winner))) || [0];
  return html`<div class="rw-victory">
    <div class="rw-hero">
      ${resultBannerHTML(currencyIconHTML('dna', 44), t('events.wheel.victory'))}
      ${winner && html`<span class="rw-winner" style="--feet:${feetAcross}">${creatureArtHTML(winner, { alt: '', isEager: true })}</span>`}
    </div>
    ${card}
  </div>`;
}
