// What the app makes of a match's events: the view gets them all, the player's knock-outs are counted, and while
// there is no view to do it, the app plays their sounds.
import { sfx } from '../../../../base/audio/sfx';
import { commit, S } from '../../../../base/save';
import { haptic } from '../../../../base/ui/feel';
import { html, keyed } from '../../../../base/ui/html';
import { equippedMasteryTitleHTML } from '../../../../base/ui/markup';
import { own } from '../../../../game/core/own';
import { typeMult } from '../../../../game/rules/combat';
import { PROJ_SHAPES } from '../../../../game/rules/creatures';
import { createDuel, type DuelEvent, type DuelEventOf, type DuelState } from '../../../../game/sim';
import { remoteDuelOptions } from '../../../../game/wire/peer/remote-options';
import { type CueCommand, cueState } from '../../../../stage/kit3d/cues/cue-command';
import { matchCues } from '../../../../stage/kit3d/cues/match-cues';
import { heroRef } from '../../../../stage/kit3d/page/hero-ref';
import { takeRecord } from '../../../../stage/match3d/world/online/remote-world';
import { hostHints } from '../../host/page-start';
import { OWN_NAME } from '../../match/seats';
import type { MatchRun } from './state';

const TAG_MS = { after: 1500, shown: 2200 };
/** A hidden page draws no frames, and would keep them all. */
const MOST_WAITING = 512;

export function feedEvents(run: MatchRun): void {
  const { net, life } = run;
  // Made once for the run, because its cue memory and its copy of the match must last from one
  // event to the next.
  const sound = soundsFor(run);
  life.add(
    net.onEvent((event) => {
      // `push` returns the new length, so the 513th waiting event drives out the oldest. Counting
      // and sounds below do not depend on this queue.
      if (run.events.push(event) > MOST_WAITING) run.events.shift();
      if (event.type === 'eliminate') countKnockOut(run, event);
      if (event.type === 'shard' && event.idx === net.mySlot) learnShards();
      if (!run.view?.live && !run.isAway && !run.isQuiet) sound(event);
    }),
  );
}

function countKnockOut(run: MatchRun, { idx, by, kind }: DuelEventOf<'eliminate'>): void {
  const { net, frame, match } = run;
  // The own seat is checked first, so knocking oneself out is never counted as a kill. In that
  // case, or when no fighter in the frame has the index `by`, the killer is stored as `null`.
  if (idx === net.mySlot) {
    const foe = by === idx ? undefined : frame?.fighters[by];
    const killer = foe && {
      name: foe.name,
      sp: foe.sp,
      stage: foe.stage,
      type: foe.type,
      bot: Boolean(foe.bot),
    };
    match.knockout = { by: killer ?? null, kind: kind || '' };
  } else if (by === net.mySlot) {
    // A running count for the meantime; the result's own number replaces it when there is one.
    match.kills += 1;
    run.life.after(TAG_MS.after, () => showMasteryTag(run));
  }
}

/** It leaves by its own animation. */
function showMasteryTag({ overlay, match }: MatchRun): void {
  const title = equippedMasteryTitleHTML();
  const tag = html`<div class="net-mastery" style="--ms:${TAG_MS.shown}ms">${title}<b>${S.name || OWN_NAME}</b></div>`;
  // The number of kills is the key, so a further knock-out gets a new element and its animation
  // starts afresh. Without a title no tag is shown.
  if (title) overlay.show('mastery', keyed(match.kills, tag));
}

function learnShards(): void {
  // Saves only while the hint is still wanted, so later shards cause no further commits.
  if (!hostHints().shardCoach) return;
  commit((save) => {
    save.hintShards = 1;
    return { ok: true };
  });
}

/** The cues are the match page's own, read from a copy of the match that is made only when it is needed. */
function soundsFor(run: MatchRun): (event: DuelEvent) => void {
  const memory = cueState();
  let copy: DuelState | undefined;
  return (event) => {
    const { frame, net } = run;
    // Before the first frame or the match setup there is nothing to place a sound by, and the
    // event stays silent.
    if (!frame || !net.matchSetup) return;
    copy ??= createDuel(remoteDuelOptions(net.matchSetup));
    // Several events within one tick share the record already taken; the copy is brought up to
    // date only when the frame has moved on.
    if (copy.tick !== frame.tick) takeRecord(copy, frame, frame.t);
    const hero = copy.fighters[net.mySlot];
    heroRef.i = net.mySlot;
    // Sounds are heard from the own fighter's position, so the listener must be moved after the
    // copy is updated and before the cues play.
    sfx.setListener(hero.x, hero.y);
    const context = {
      state: copy,
      memory,
      typeMult,
      shapeOf: (sp: string) => own(PROJ_SHAPES, sp),
      foeCry: false,
    };
    matchCues(event, context).forEach(playCue);
  };
}

/**
 * A cue has one `c`, so at most one line applies, and a kind not listed here does nothing.
 */
function playCue(cue: CueCommand): void {
  if (cue.c === 'haptic') haptic(cue.kind);
  if (cue.c === 'sfx') sfx[cue.fn](cue.o);
  if (cue.c === 'play') sfx.play(cue.name, cue.o);
  if (cue.c === 'ui') sfx.ui(cue.key);
  if (cue.c === 'cry') sfx.cry(cue.sp, cue.kind, cue.o);
  if (cue.c === 'duck') sfx.duck(cue.depth, cue.ms);
}
