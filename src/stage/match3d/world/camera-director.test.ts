// @vitest-environment happy-dom
import { PerspectiveCamera } from 'three';
import { expect, it } from 'vitest';
import { createDuel } from '../../../game/sim';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { CameraRig } from '../camera/camera-rig';
import { sampleRequest } from '../testing/sample-matches';
import { CameraDirector } from './camera-director';
import { builtFromRequest } from './match-options';

const IDLE = { mx: 0, my: 0, aiming: false, aim: null, aimDist: 1 };

it.each<[MatchModeId, watchesOn: boolean]>([
  ['showdown', false],
  ['duos', true],
])('a fallen hero of a %s is seen fall, and then the others: %s', (mode, watchesOn) => {
  const request = sampleRequest(mode);
  const built = builtFromRequest(request);
  const state = createDuel(built.opts);
  const hero = state.fighters[0];
  const rig = new CameraRig(new PerspectiveCamera(36, 2, 30, 7000), state.W, state.H);
  const game = {
    rig,
    controls: IDLE,
    state,
    hero,
    options: { request, built },
    shownPlace: (slot: number) => state.fighters[slot],
  };
  const director = new CameraDirector();
  const follow = (seconds: number) => {
    for (let frame = 0; frame < seconds * 30; frame++) director.direct(game, 1 / 30);
    return director.direct(game, 1 / 30) !== hero;
  };
  expect(follow(1)).toBe(false);
  hero.alive = false;
  rig.event('koOwn', hero);
  expect(follow(1)).toBe(false);
  expect(follow(2)).toBe(watchesOn);
});
