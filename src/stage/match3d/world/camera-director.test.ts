// @vitest-environment happy-dom
import { PerspectiveCamera } from 'three';
import { expect, it } from 'vitest';
import { createDuel } from '../../../game/sim';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { CameraRig } from '../camera/camera-rig';
import { sampleRequest } from '../testing/sample-matches';
import { CameraDirector } from './camera-director';
import { builtFromRequest } from './match-options';

/**
 * Plays the director against a real duel state and camera rig, with no scene or stage.
 * directedMatch supplies the fields that the director reads, and the tests call direct thirty
 * times per second of play, changing the fighters by hand because nothing steps the simulation.
 * The outcome is judged by the point that direct returns or by the rig's frame offset.
 */
const IDLE = { mx: 0, my: 0, aiming: false, aim: null, aimDist: 1 };

function directedMatch(mode: MatchModeId, fairVis: boolean[] = []) {
  const request = sampleRequest(mode);
  const built = builtFromRequest(request);
  const state = createDuel(built.opts);
  return {
    rig: new CameraRig(new PerspectiveCamera(36, 2, 30, 7000), state.W, state.H),
    controls: IDLE,
    state,
    hero: state.fighters[0],
    options: { request, built },
    fairVis,
    // Hands back the fighter itself, so that the point returned by direct can be compared with the
    // hero by identity.
    shownPlace: (slot: number) => state.fighters[slot],
  };
}

it.each<[MatchModeId, watchesOn: boolean]>([
  ['showdown', false],
  ['duos', true],
])('a fallen hero of a %s is seen fall, and then the others: %s', (mode, watchesOn) => {
  const game = directedMatch(mode);
  const { hero, rig } = game;
  const director = new CameraDirector();
  const follow = (seconds: number) => {
    for (let frame = 0; frame < seconds * 30; frame++) director.direct(game, 1 / 30);
    return director.direct(game, 1 / 30) !== hero;
  };
  expect(follow(1)).toBe(false);
  hero.alive = false;
  // The director stays with a fallen hero while rig.fin is set, so the checks below look about one
  // and three seconds after the fall.
  rig.event('koOwn', hero);
  expect(follow(1)).toBe(false);
  expect(follow(2)).toBe(watchesOn);
});

it('in a fair match, a foe who is too far away to be drawn does not turn the view', () => {
  const leanWith = (isDrawn: boolean) => {
    const game = directedMatch('showdown', [true, isDrawn]);
    const [hero, foe, ...others] = game.state.fighters;
    for (const other of others) other.alive = false;
    Object.assign(foe, { x: hero.x, y: hero.y + 400 });
    const director = new CameraDirector();
    for (let frame = 0; frame < 60; frame++) director.direct(game, 1 / 30);
    return game.rig.frame.length();
  };
  expect(leanWith(true)).toBeGreaterThan(1.5 * leanWith(false));
});
