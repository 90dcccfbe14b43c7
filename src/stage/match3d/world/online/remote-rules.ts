// Writes a record's rule blocks into the viewer's rule state. A block for a rule that the viewer lacks is ignored.

import { finiteOr } from '../../../../game/core/numbers';
import { isOwnKey } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { attempt } from '../../../../game/core/report';
import type {
  DuelState,
  HeistDigest,
  HeistState,
  LivingArenaDigest,
  LivingArenaState,
  MapFeaturesDigest,
  MapFeaturesState,
  MutationState,
} from '../../../../game/sim';
import { EGG_PLACES, MUTATIONS } from '../../../../game/sim';
import type { NetRenderState } from '../../../../game/wire/remote-view';
import { allFinite, isIndexOf, numberRows, rowsOf, takeNumbers } from './checked';

const HEIST_PHASES = ['kickoff', 'play', 'celebrate', 'over'];
/**
 * Also the highest valid phase, and the one in which the gate's obstacle stands.
 */
const GATE_CLOSED = 2;
const TENTHS = 10;

/**
 * Ages and remaining times are turned into moments on the viewer's clock, so state.t must already
 * be up to date when this is called.
 */
export function takeRuleBlocks(state: DuelState, record: NetRenderState): void {
  const { timed, heist, mutation, livingArena, mapFeatures, santa, bushWiggle } = state.rules ?? {};
  // A malformed block costs only the rest of this record's rule state.
  attempt('remote.rules', () => {
    if (timed && record.timed) {
      const { t, ot, s, d } = record.timed;
      // An unusable time keeps the old one, whereas an unusable score counts as 0.
      takeNumbers(timed, { timeLeft: t });
      setFields(timed, {
        ot: Boolean(ot),
        done: Boolean(d),
        score: { 0: finiteOr(s?.[0], 0), 1: finiteOr(s?.[1], 0) },
      });
    }
    if (heist && record.hs) takeHeist(heist, record.hs, record);
    if (mutation && record.mut) takeMutation(mutation, record, state.t);
    if (livingArena && record.la) takeLivingArena(livingArena, record.la, state);
    if (mapFeatures && record.mf) takeMapFeatures(mapFeatures, record.mf, state);
    if (santa && isIndexOf(state.fighters, record.ss?.i)) santa.idx = record.ss.i;
    // A row of [3, 0.5] at time 20 stores 19.5 for bush 3, the moment at which it began to move.
    if (bushWiggle && record.bw)
      bushWiggle.w = Object.fromEntries(numberRows(record.bw).map(([bush, age]) => [bush, state.t - age]));
  });
}

/**
 * Team values come from the digest, but some of each fighter's values travel in the fighter rows,
 * which is why the whole record is passed in.
 */
function takeHeist(heist: HeistState, digest: HeistDigest, { fighters }: NetRenderState): void {
  if (HEIST_PHASES.includes(digest.ph)) heist.ph = digest.ph;
  takeNumbers(heist, { pt: digest.pt, kl: digest.kl, capsToWin: digest.cw, shrineAt: digest.sh });
  heist.fk = digest.fk ? 1 : 0;
  heist.ot = Boolean(digest.ot);
  heist.pw = allFinite(digest.pw) ? digest.pw : null;
  heist.padT = heist.padT.map((time, pad) => finiteOr(digest.pads?.[pad], time));
  // Wrapped in a list so that numberRows can check it: a capture with one bad number counts as no
  // capture at all.
  const [capture] = numberRows(digest.cap && [digest.cap]);
  heist.cap = capture
    ? { team: capture[0], x: capture[1], y: capture[2], t0: capture[3], by: capture[4] }
    : null;

  heist.v.forEach((vault, team) => {
    // Without a row, hp and max stay as they were, but broken becomes false.
    const [hp, max, broken] = numberRows(digest.v)[team] ?? [];
    takeNumbers(vault, { hp, max });
    vault.broken = Boolean(broken);
  });
  heist.e.forEach((egg, team) => {
    const [place, x, y, z, c, rp, contested, dt] = numberRows(digest.e)[team] ?? [];
    takeNumbers(egg, { x, y, z, c, rp, dt });
    // The place travels as an index into EGG_PLACES, and an index outside the list puts the egg in
    // the vault.
    egg.st = isIndexOf(EGG_PLACES, place) ? EGG_PLACES[place] : 'vault';
    egg.ct = contested ? 1 : 0;
  });
  heist.fs.forEach((entry, slot) => {
    const row = fighters[slot];
    if (!row) return;
    // Goes through the counters that the viewer already has, so extra ones in the digest are
    // ignored.
    for (const [counter, before] of entry.st.entries())
      entry.st[counter] = finiteOr(digest.st?.[slot]?.[counter], before);
    setFields(entry, {
      cy: finiteOr(row.cy, -1),
      passCd: finiteOr(row.pc, 0),
      boostT: row.bo ? 1 : 0,
      rm: finiteOr(row.rm, 0),
    });
  });
}

function takeMutation(mutation: MutationState, { mut, fighters }: NetRenderState, now: number): void {
  // The record tells how long until the next round. If that is absent, the sum is NaN and
  // takeNumbers keeps the old nextAt.
  takeNumbers(mutation, { round: mut?.r, nextAt: now + Number(mut?.nx) });
  mutation.st.forEach((entry, slot) => {
    const row = fighters[slot];
    // An undefined mu means that the row says nothing and the entry stays, while an unknown id
    // clears it to null.
    if (row?.mu === undefined) return;
    entry.id = isOwnKey(MUTATIONS, row.mu) ? row.mu : null;
    if (!row.ck) return;
    const [charged, hits, deployed] = row.ck;
    setFields(entry, {
      ready: Boolean(charged),
      shots: finiteOr(hits, 0),
      active: deployed ? mutation.slot[slot] : null,
    });
  });
}

function takeLivingArena(
  living: LivingArenaState,
  digest: LivingArenaDigest,
  { arena, t: now }: DuelState,
): void {
  // Rebuilt from nothing, so a bush that the digest no longer lists loses its entry.
  living.bs = {};
  for (const [index, x, y, r, s, left, age, temporary] of numberRows(digest.b)) {
    // A grown bush comes right behind the known ones; any other index would let a peer grow the arena at will.
    if (index === arena.bushes.length) arena.bushes.push({ x, y, r, tmp: true });
    // With 12 bushes, a row for index 12 has just been appended and passes, while one for 14 is
    // skipped.
    if (!isIndexOf(arena.bushes, index)) continue;
    // Bushes that are not temporary keep the viewer's own place and size, whatever the row says.
    if (temporary) setFields(arena.bushes[index], { x, y, r });
    // At time 40, a row with 3 left and an age of 2 runs from 38 to 43.
    living.bs[index] = { s, t: now + left, t0: now - age, ...(temporary && { tmp: temporary }) };
  }
  living.pd = numberRows(digest.p).map(([x, y, r, age, left]) => ({ x, y, r, t0: now - age, t: now + left }));
  takeNumbers(living, { kills: digest.k?.[0], tk: digest.k?.[1] });
}

function takeMapFeatures(
  features: MapFeaturesState,
  digest: MapFeaturesDigest,
  { arena, t: now }: DuelState,
): void {
  // At time 10, a value of 25 gives 12.5. Anything that is not a finite number gives the present
  // moment, so the timer has already run out.
  const fromNow = (tenths: unknown) => now + finiteOr(tenths, 0) / TENTHS;
  const phases = rowsOf(digest.g);
  features.gates.forEach((gate, index) => {
    // Comparing an absent phase with a number is false, so the gate then keeps its state, and its
    // obstacle is set from that.
    if (phases[index] >= 0 && phases[index] <= GATE_CLOSED) gate.st = phases[index];
    arena.obstacles[gate.oi].broken = gate.st !== GATE_CLOSED;
  });
  // Mapping over the viewer's own list fixes its length, so a longer digest cannot add entries.
  features.cd = features.cd.map((_, prop) => fromNow(digest.c?.[prop]));
  features.lit = features.lit.map((_, prop) => fromNow(digest.l?.[prop]));
  // Rows that name a piece the viewer does not have are dropped, because i is used as an index
  // into pieces.
  features.cl = numberRows(digest.k)
    .filter(([prop]) => isIndexOf(features.pieces, prop))
    .map(([i, left]) => ({ i, until: fromNow(left) }));
}
