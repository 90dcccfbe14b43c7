/*
 * Feeds presses into an `InputReader` by the methods its owner calls and checks the record that
 * `read` returns. `player` builds the reader for each case with a hand-set clock, no gamepad and a
 * plain hero, so nothing depends on real time or devices. Because `read` leaves presses pending, a
 * case with several frames puts `clearPulses` or `settle` between them.
 */
import { describe, expect, it, vi } from 'vitest';
import type { PadState } from './gamepad-reader';
import { InputReader, type ReaderHero, type ReadInfo } from './input-reader';

/**
 * `hero` goes to the reader as well as into each `read`, since presses look at the reader's own
 * hero. The clock closes over `time`, so a case moves it on by changing `time.now`.
 */
function player(changes: Partial<ReaderHero> = {}) {
  const reader = new InputReader();
  const hero: ReaderHero = {
    alive: true,
    aim: 1,
    ammo: 3,
    frozenT: 0,
    dashCd: 0,
    specialCd: 0,
    superReady: true,
    ...changes,
  };
  const time = { now: 10 };
  const denied = vi.fn();
  Object.assign(reader, { hero, clock: () => time.now, padSource: () => null, onDeny: denied });
  // The shorter side, 390, gives a control scale of 1, so the dead zones in these cases are their
  // plain pixel lengths.
  const read = (more: Partial<ReadInfo> = {}) => reader.read({ hero, sizeW: 844, sizeH: 390, ...more });
  return { reader, read, time, denied };
}

describe('moving', () => {
  // With a dead zone of 7 and full speed at 60, 33.5 px gives (33.5 - 7) / (60 - 7) = 0.5.
  it.each([
    [7, 0],
    [33.5, 0.5],
    [60, 1],
    [200, 1],
  ])('a drag of %d px gives %d of full speed', (pixels, speed) => {
    const { reader, read } = player();
    reader.moveStick(pixels, 0);
    expect(read().mx).toBeCloseTo(speed);
  });

  it('walks diagonals no faster, and "up" stays up the screen under a turned camera', () => {
    const { reader, read } = player();
    reader.keyDown('w');
    reader.keyDown('arrowright');
    expect(read()).toMatchObject({ mx: expect.closeTo(Math.SQRT1_2), my: expect.closeTo(-Math.SQRT1_2) });
    reader.keyUp('arrowright');
    // At a quarter turn, up on the screen (0, -1) becomes (-1, 0) in the world.
    reader.yaw = () => Math.PI / 2;
    expect(read()).toMatchObject({ mx: expect.closeTo(-1), my: expect.closeTo(0) });
  });

  // The tap lasts 200 ms and strays 5 px, inside the limits of 260 and 18. The second touch must
  // begin less than 300 ms after it ends, and 13 px is just past the 12 that dash.
  it.each([
    [250, true],
    [350, false],
  ])('a second touch %d ms after a tap dashes: %s', (gap, dashes) => {
    const { reader, read } = player();
    reader.dblTapDash = () => true;
    reader.moveBegin(1000);
    reader.moveStick(5, 0);
    reader.moveEnd(1200);
    reader.moveBegin(1200 + gap);
    reader.moveStick(13, 0);
    expect(read().dash).toBe(dashes);
  });
});

describe('shooting', () => {
  it('a thumb that springs back still shoots where it aimed; one that never left shoots by itself', () => {
    const { reader, read } = player();
    reader.aimDown(100, 100);
    reader.aimMove(100, 130);
    expect(read()).toMatchObject({ aiming: true, fire: false, aim: Math.PI / 2 });
    // The lift is only 5 px from the start, too near to aim, so the farthest point of the drag, 30
    // px straight down, gives the aim.
    reader.aimUp(105, 100);
    expect(read()).toMatchObject({ fire: true, manual: true, aim: Math.PI / 2 });

    reader.clearPulses();
    reader.aimDown(100, 100);
    // 8 px never passes the 10 that make a drag manual.
    reader.aimUp(108, 100);
    expect(read()).toMatchObject({ fire: true, manual: false });
  });

  it('the mouse aims while held and shoots on release; a repeating space bar shoots once', () => {
    const { reader, read } = player();
    reader.mouseDownAt();
    expect(read({ mouseAim: 2, mouseDist: 3 })).toMatchObject({
      aim: 2,
      aimDist: 1,
      aiming: true,
      fire: false,
    });
    // No aim is passed here: the shot uses the one the last `read` left behind.
    reader.mouseUp();
    expect(read({ mouseAim: 2 })).toMatchObject({ fire: true, manual: true });
    reader.clearPulses();
    reader.keyDown(' ', true);
    expect(read().fire).toBe(false);
  });

  it('tries an unanswered shot again for 0.18 s, with its aim, and an empty gun not at all', () => {
    const { reader, read, time } = player();
    reader.aimDown(0, 0);
    reader.aimUp(-40, 0);
    // The press is 0.1 s old at the first `settle` and is kept. At the second it is 0.2 s old and
    // dropped, because keeping it does not renew its time.
    time.now += 0.1;
    reader.settle({ fired: false, dashed: false });
    expect(read()).toMatchObject({ fire: true, aim: Math.PI, manual: true });
    time.now += 0.1;
    reader.settle({ fired: false, dashed: false });
    expect(read().fire).toBe(false);

    // A shot needs a whole unit of ammo. The press is still pending until `settle`, but has no
    // press time and so is not carried over.
    const empty = player({ ammo: 0.9 });
    empty.reader.keyDown(' ');
    empty.reader.settle({ fired: false, dashed: false });
    expect(empty.denied).toHaveBeenCalledWith('ammo');
    expect(empty.read().fire).toBe(false);
  });

  it('a gamepad aims with the right stick and shoots when it is let go', () => {
    const { reader, read } = player();
    const tilt = (y: number): PadState => ({ axes: [0, 0, 0, y], buttons: [{ pressed: false }] });
    // 0.4 is under the 0.45 that starts an aim, while 0.3 is above the 0.25 that holds one.
    // Falling to 0.2 is the release, and it fires for one frame only.
    const frames = [0.4, 1, 0.3, 0.2, 0].map((y) => {
      reader.padSource = () => tilt(y);
      const { aiming, fire } = read();
      reader.clearPulses();
      return aiming ? 'aims' : fire && 'fires';
    });
    expect(frames).toEqual([false, 'aims', 'aims', 'fires', false]);
  });
});

describe('the super button', () => {
  it('is dragged for an aimed super, by one finger only, and mutes other presses meanwhile', () => {
    const { reader, read } = player();
    reader.shape = () => 'line';
    expect(reader.superDown(4, 0, 0)).toBe(true);
    reader.superMove(4, 0, -200);
    reader.superUp(5);
    // The dash is pending, but `read` leaves it out while the super is dragged.
    reader.pressDash();
    expect(read()).toMatchObject({ superAiming: true, super: false, dash: false });
    // The button follows the finger for 58 px at most, though the drag is 200 long.
    expect(reader.superKy).toBeCloseTo(-58);
    reader.superUp(4);
    expect(read()).toMatchObject({ super: true, manual: true, aim: -Math.PI / 2 });
  });

  it.each([
    ['fires a ring at once', { superReady: true }, false, true],
    ['is refused uncharged', { superReady: false }, false, false],
    ['passes a carried egg, charged or not', { superReady: false }, true, true],
  ])('%s', (_, hero, carrying, fires) => {
    const { reader, read, denied } = player(hero);
    Object.assign(reader, { shape: () => 'ring', carrying: () => carrying });
    // False in all three rows, as it tells of a drag and not of whether the super fires.
    expect(reader.superDown(1, 0, 0)).toBe(false);
    expect(read().super).toBe(fires);
    expect(denied).toHaveBeenCalledTimes(fires ? 0 : 1);
  });
});
