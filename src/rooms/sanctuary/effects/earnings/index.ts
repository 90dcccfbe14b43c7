// Welcome back: what the creatures have earned meanwhile. All of it is saved already; the button only sends it home,
// and a second one pays it once more for gems.
import './earnings.css';
import { commit, scheduleNotifs } from '../../../../base/save';
import { haptic, sfxPlay } from '../../../../base/ui/feel';
import { reducedMotion } from '../../../../base/ui/feel/motion';
import { holdBackFromWallet } from '../../../../base/ui/markup';
import { type Layer, openLayer } from '../../../../base/ui/overlays';
import { t } from '../../../../game/core/texts';
import { doubleHarvest } from '../../../../game/meta/sanctuary/collecting';
import { GOODS, type Goods, noGoods } from '../../../../game/meta/sanctuary/records';
import type { MapState } from '../../map/state';
import { goesOn } from '../banners';
import { flyToWallet, manyIcons, middleOf } from '../fly-ups';
import { type Earnings, earnersOf, findsOf } from './rows';
import { earningsHTML, type Shown } from './view';

/**
 * `counting` is how long a tile takes to count up and has to match `COUNT_MS` in the view;
 * otherwise the finds appear too early or too late.
 */
const MS = {
  count: { first: 180, apart: 140 },
  counting: 1200,
  doubleApart: 100,
  find: { first: 150, apart: 320 },
};
const STREAK_SOUND_MS = 900;

export function hasEarners(earnings: Earnings): boolean {
  return earnersOf(earnings).length > 0;
}

/** Over the map it goes with the map. */
export function openEarnings(earnings: Earnings, map?: MapState): void {
  const earners = earnersOf(earnings);
  // The one state of the dialog. The steps below change it in place and call `redraw`, and the
  // view reads it afresh each time.
  const shown: Shown = {
    earnings,
    earners,
    finds: findsOf(earners),
    counted: noGoods(),
    findsShown: 0,
    isDoubled: false,
  };
  // The goods are in the save already, so the wallet must not show them before they fly in.
  // Doubling adds a second hold, hence a list.
  const releases = [holdBackFromWallet(earnings.totals)];
  // These refer to `layer` before it is declared. That works because they run only when pressed,
  // after `openLayer` has returned.
  const ways = {
    collect: () => collect(shown, layer),
    double: () => {
      if (doubleUp(shown, layer)) releases.push(holdBackFromWallet(earnings.totals));
    },
  };
  const layer = openLayer({
    className: 'ew-layer',
    label: t('sanctuary.fx.welcome-aria'),
    content: () => earningsHTML(shown, ways),
    onBack: ways.collect,
    // Runs however the dialog is closed, so no amount stays held back from the wallet.
    onClose: () => {
      for (const release of releases) release();
    },
  });
  if (map) layer.lifetime.add(map.lifetime.add(layer.close));
  countIn(shown, layer);
  const { streak } = earnings;
  if (streak && goesOn(streak))
    later(layer, STREAK_SOUND_MS, () => sfxPlay('result_reveal_title', { vol: 0.5 }));
}

/** Nothing waits where the player wants little to move. */
function later({ lifetime }: Layer, ms: number, work: () => void): void {
  lifetime.after(reducedMotion() ? 0 : ms, work);
}

/**
 * The tiles start one after the other, and the finds wait for the last to finish. With two
 * currencies they start at 180 and 320 ms, the last ends at 1520, and the finds follow at 1670 and
 * 1990. With nothing paid the first find comes at 150.
 */
function countIn(shown: Shown, layer: Layer): void {
  const { totals } = shown.earnings;
  const paid = GOODS.filter((good) => totals[good] > 0);
  const { first, apart } = MS.count;
  for (const [index, good] of paid.entries())
    countTo(shown, layer, good, totals[good], first + apart * index);
  const lastEnds = paid.length > 0 ? first + apart * (paid.length - 1) + MS.counting : 0;
  for (const index of shown.finds.keys())
    later(layer, lastEnds + MS.find.first + MS.find.apart * index, () => showFind(shown, layer, index));
}

function countTo(shown: Shown, layer: Layer, good: keyof Goods, amount: number, afterMs: number): void {
  later(layer, afterMs, () => {
    // Sets the final amount at once; the view does the counting up to it.
    shown.counted[good] = amount;
    layer.redraw();
  });
}

function showFind(shown: Shown, layer: Layer, index: number): void {
  shown.findsShown = index + 1;
  layer.redraw();
  sfxPlay(index === 0 ? 'result_reveal_unlock' : 'shard', { vol: 0.6 });
  haptic(index === 0 ? 'success' : 'medium');
}

/**
 * Tells whether the second payment was made, since only then is there more to hold back. The flag
 * is checked before the save is touched, so another press costs nothing, and a refused commit
 * leaves the dialog as it was.
 */
function doubleUp(shown: Shown, layer: Layer): boolean {
  const { earnings } = shown;
  if (shown.isDoubled || !commit((save) => doubleHarvest(save, earnings)).ok) return false;
  shown.isDoubled = true;
  const paid = GOODS.filter((good) => earnings.totals[good] > 0);
  for (const [index, good] of paid.entries())
    countTo(shown, layer, good, 2 * earnings.totals[good], MS.doubleApart * index);
  // Redraws without waiting for the tiles, so that the button shows at once that it is used up.
  layer.redraw();
  sfxPlay('result_reveal_unlock', { vol: 0.6 });
  haptic('success');
  return true;
}

function collect({ earnings, isDoubled }: Shown, layer: Layer): void {
  // A second press or a step back after closing must not send the goods flying twice.
  if (layer.lifetime.ended) return;
  for (const good of GOODS) {
    const tile = layer.el.querySelector(`[data-earned="${good}"] img`);
    const gain = { [good]: earnings.totals[good] * (isDoubled ? 2 : 1) };
    // The flight starts at the tile, so its place is read before the layer closes. Currencies that
    // paid nothing have no tile and are skipped.
    if (tile) flyToWallet(gain, middleOf(tile), { iconsFor: manyIcons });
  }
  sfxPlay('result_reveal_action', { vol: 0.55 });
  layer.close();
  scheduleNotifs();
}
