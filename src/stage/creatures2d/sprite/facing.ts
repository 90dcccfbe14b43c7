// Which way a sprite looks. It follows the aim for a moment after that moved, else the walk, and never flutters.

import { funFlags } from '../../../game/core/flags';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { wrapAngle } from '../../kit3d/rates';
import { MOVING_ABOVE } from './motion';
import type { ArtSpriteRecord } from './types';

type View = 'side' | 'front' | 'back';

interface ArtSpriteState {
  facing: 1 | -1;
  /** From 0 at the start of a turn to 1. */
  turnT: number;
  bucket: View;
  lastAim: number;
  aimT: number;
  lastT: number;
  /** On the page's clock: callers' clocks may stand still. */
  seenAt: number;
}

const AIM = { noticed: 0.03, heldSeconds: 0.6, lungeLockSeconds: 0.12 };
const TURNS_BEYOND = 0.15;
const VIEW_CHANGES_AT = 1.6;
const TURN_LEFT_AFTER_FRAME = 0.66;
const LONGEST_STEP = 0.1;
const FORGOTTEN_AFTER_MS = 60_000;

const states = new Map<string | ArtSpriteRecord, ArtSpriteState>();
let lastPruned = 0;

export function identityOf(record: ArtSpriteRecord): string | ArtSpriteRecord {
  return record.stateKey ?? record;
}

/** Moves the creature's state on to the time `now`. */
export function faceAndTurn(record: ArtSpriteRecord, now: number): Readonly<ArtSpriteState> {
  const seenAt = performance.now();
  if (seenAt - lastPruned > FORGOTTEN_AFTER_MS) forgetUnseen(seenAt);
  const state = states.get(identityOf(record)) ?? firstState(record, now);
  const { aim = 0 } = record;
  if (Math.abs(wrapAngle(aim - state.lastAim)) > AIM.noticed) setFields(state, { lastAim: aim, aimT: now });

  const turns = facingSignal(record, state, now) * state.facing < -TURNS_BEYOND;
  const bucket = viewOf(record, state.bucket);
  if (turns) state.facing = state.facing === 1 ? -1 : 1;
  if (turns || bucket !== state.bucket) state.turnT = 0;
  const frames = 60 * clamp(now - state.lastT, 0, LONGEST_STEP);
  state.turnT += (1 - state.turnT) * (1 - TURN_LEFT_AFTER_FRAME ** frames);
  state.bucket = bucket;
  state.lastT = now;
  state.seenAt = seenAt;
  return state;
}

function firstState(record: ArtSpriteRecord, now: number): ArtSpriteState {
  const { aim = 0 } = record;
  const facing = Math.cos(aim) >= 0 ? 1 : -1;
  const bucket = viewOf(record, 'side');
  const state: ArtSpriteState = { facing, turnT: 1, bucket, lastAim: aim, aimT: now, lastT: now, seenAt: 0 };
  states.set(identityOf(record), state);
  return state;
}

function forgetUnseen(now: number): void {
  lastPruned = now;
  for (const [key, { seenAt }] of states) if (now - seenAt > FORGOTTEN_AFTER_MS) states.delete(key);
}

/** From -1 (left) to 1 (right); 0 when nothing calls for a turn. */
function facingSignal(
  { aim = 0, vx = 0, vy = 0, lungeT }: ArtSpriteRecord,
  state: ArtSpriteState,
  now: number,
): number {
  const sinceLunge = typeof lungeT === 'number' && now >= lungeT ? now - lungeT : Number.POSITIVE_INFINITY;
  if (sinceLunge < AIM.lungeLockSeconds) return 0;
  if (!funFlags.on('faceMove') || Math.min(now - state.aimT, sinceLunge) < AIM.heldSeconds)
    return Math.cos(aim);
  const speed = Math.hypot(vx, vy);
  return speed > MOVING_ABOVE ? vx / speed : 0;
}

/** The view changes no art; a change of it only starts a turn. */
function viewOf({ vx = 0, vy = 0 }: ArtSpriteRecord, before: View): View {
  if (Math.hypot(vx, vy) < MOVING_ABOVE) return 'side';
  const [across, along] = [Math.abs(vx), Math.abs(vy)];
  const sideways = before === 'side' ? along <= VIEW_CHANGES_AT * across : across > VIEW_CHANGES_AT * along;
  if (sideways) return 'side';
  return vy < 0 ? 'back' : 'front';
}
