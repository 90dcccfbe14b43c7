// How a shot ends, unless its species has an end of its own.
import { anyAngle, between, plusMinus } from '../chance';
import { blowDecal, clearColor } from '../kits';
import type { ImpactKind } from './look-tables';
import type { Shot } from './shot';

/**
 * Leaving out 'none' makes the compiler ask for an entry for every other kind, and obliges the
 * caller to check for 'none' first. Each entry runs once, when the shot has ended, so what it
 * makes needs a life of its own.
 */
const IMPACTS: Readonly<Record<Exclude<ImpactKind, 'none'>, (shot: Shot, size: number) => void>> = {
  crater(shot) {
    const { vfx, kit } = shot;
    // The crater ignores the size it is offered and goes by the landing radius. Without one, a
    // shot of radius 8 would give 32, which the floor lifts to 40.
    const size = Math.max(40, shot.landingRadius || 4 * shot.radius);
    shot.ring(6, 1.4 * size, 0.4, kit.mid, 0.9);
    shot
      .at('flare_01', 30)
      .life(0.3)
      .size(0.6 * size, 1.6 * size)
      .tint(kit.hot, kit.mid)
      .go();
    vfx.decal(blowDecal(kit), shot.x, shot.y, 0.7 * size, 5);
    // The sparks keep their size and speed whatever the crater measures; only the ring, the flash
    // and the decal grow with it.
    for (let left = vfx.count(8); left > 0; left--)
      shot
        .at('trace_04', 12)
        .life(0.5)
        .size(14, 4)
        .tint(kit.hot, kit.mid)
        .outward(260)
        .rise(between(120, 320), 650)
        .stretch(4)
        .drag(2)
        .go();
  },
  slash(shot, size) {
    const { vfx, kit, heading } = shot;
    // Marks the cut and its sparks as litter, as the renderer does for trails. The flag is shared
    // by all that the system draws, so it is lowered again at the end; if a step between throws,
    // the renderer lowers it.
    vfx.litter = true;
    shot
      .at('slash_02', 28)
      .life(0.18)
      .size(7 * size, 4 * size)
      .tint(kit.hot, kit.mid)
      .alpha(0.95)
      .point(heading)
      .go();
    // The sparks fly on in the direction of the blow, within 0.8 radians or about 46 degrees to
    // either side, rather than outward to all sides.
    for (let left = vfx.count(3); left > 0; left--)
      shot
        .at('trace_04', 24)
        .life(0.22)
        .size(10, 3)
        .tint(kit.hot, kit.mid)
        .toward(heading + plusMinus(0.8), 200)
        .stretch(4)
        .drag(3)
        .go();
    vfx.litter = false;
  },
  splash(shot, size) {
    const { vfx, kit } = shot;
    shot.ring(4, 3.4 * size, 0.28, kit.mid, 0.7);
    for (let left = vfx.count(6); left > 0; left--)
      shot
        .at('circle_05', 24)
        .life(0.45)
        .size(8, 4)
        .tint(kit.hot, kit.mid)
        .alpha(0.95)
        .outward(130)
        .rise(between(120, 240), 800)
        .go();
  },
  // The flash shrinks from 8 to 3 times the size while the ring opens to 4.2 times, so the burst
  // seems to pass from one to the other.
  burst(shot, size) {
    const { vfx, kit } = shot;
    shot
      .at('flare_01', 28)
      .life(0.2)
      .size(8 * size, 3 * size)
      .tint(kit.hot, kit.mid)
      .go();
    shot.ring(4, 4.2 * size, 0.25, kit.mid);
    for (let left = vfx.count(5); left > 0; left--)
      shot
        .at('spark_05', 24)
        .life(0.5)
        .size(1.4 * size, 2)
        .tint(kit.hot, kit.mid)
        .outward(150)
        .rise(between(90, 180))
        .drag(1.4)
        .tumble()
        .go();
  },
  shatter(shot, size) {
    const { vfx, kit } = shot;
    shot
      .at('flare_01', 28)
      .life(0.14)
      .size(5 * size, 2 * size)
      .tint(kit.hot, kit.mid)
      .alpha(0.9)
      .go();
    for (let left = vfx.count(5); left > 0; left--)
      shot
        .at('star_06', 26)
        .solid()
        .life(0.4)
        .size(3 * size, 0.5 * size)
        .tint(clearColor(kit.mid), clearColor(kit.dark))
        .alpha(1, 1)
        .outward(190)
        .rise(60)
        .stretch(1.3)
        .drag(2.4)
        .go();
  },
  thud(shot, size) {
    const { vfx, kit } = shot;
    // The ring takes the smoke colour and not the kit's main one, in keeping with the dust raised
    // below.
    shot.ring(4, 4 * size, 0.3, kit.smoke, 0.5);
    vfx.dust(shot.x, shot.y, vfx.count(3), 0, 0, 60);
    for (let left = vfx.count(4); left > 0; left--)
      shot
        .at('dirt_01', 14)
        .solid()
        .life(0.5)
        .size(12, 8)
        .tint(kit.mid, kit.dark)
        .outward(140)
        .rise(between(140, 260), 900)
        .tumble(5)
        .go();
  },
  zap(shot, size) {
    const { vfx, x, y, kit } = shot;
    shot
      .at('spark_01', 30)
      .life(0.12)
      .size(6 * size, 4 * size)
      .tint(kit.hot)
      .alpha(0.95)
      .tumble()
      .go();
    // These bolts go straight to the system's own bolt layer, past the shot's brush. Each starts
    // at a height of 28 and ends 40 to 70 away in a random direction, a distance that does not
    // grow with the size.
    for (let left = vfx.count(2); left > 0; left--) {
      const angle = anyAngle();
      const reach = between(40, 70);
      vfx.boltsAdd
        .span(x, y, 28, x + Math.cos(angle) * reach, y + Math.sin(angle) * reach, between(18, 38))
        .bolt(3, 10, kit.mid, 0.12);
    }
  },
  poof(shot, size) {
    const { vfx, kit } = shot;
    for (let left = vfx.count(2); left > 0; left--)
      shot
        .at('smoke_05', 22)
        .solid()
        .jitter(6)
        .life(0.55)
        .size(2.6 * size, 6 * size)
        .tint(kit.hot, kit.smoke)
        .alpha(0.4)
        .rise(40)
        .tumble(0.5)
        .go();
  },
  // One twirl and one ring, with no loop over `vfx.count`, so this end looks the same whatever
  // number of particles is allowed.
  ink(shot, size) {
    const { kit } = shot;
    shot
      .at('twirl_01', 24)
      .life(0.4)
      .size(2 * size, 6 * size)
      .tint(kit.mid, kit.dark)
      .alpha(0.85)
      .tumble()
      .spin(8)
      .go();
    shot.ring(4, 3.4 * size, 0.3, kit.mid, 0.6);
  },
  leaf(shot, size) {
    const { vfx, kit } = shot;
    // The leaves are thrown upward, and the second number given to `rise` draws them down again.
    // It is far lower than the 900 of the clods in `thud`, so they sink more slowly.
    for (let left = vfx.count(4); left > 0; left--)
      shot
        .at('slash_01', 26)
        .solid()
        .life(0.6)
        .size(2.4 * size, 1.6 * size)
        .tint(kit.mid, kit.accent)
        .alpha(0.95)
        .outward(110)
        .rise(between(80, 140), 260)
        .drag(1.4)
        .tumble(6)
        .go();
  },
  // Takes the bare radius instead of the size, so a wide look does not make this end any larger.
  pop(shot) {
    const { vfx, kit, radius } = shot;
    shot
      .at('flare_01', 28)
      .life(0.16)
      .size(5 * radius, 2 * radius)
      .tint(kit.hot, kit.mid)
      .alpha(0.9)
      .go();
    for (let left = vfx.count(3); left > 0; left--)
      shot
        .at('trace_04', 24)
        .life(0.25)
        .size(9, 3)
        .tint(kit.hot, kit.mid)
        .outward(180)
        .rise(60)
        .stretch(4)
        .drag(3)
        .go();
  },
};

/**
 * Called for species without an impact of their own, and beside one that asks for the plain end
 * too.
 */
export function plainImpact(shot: Shot): void {
  const { impact, width } = shot.look;
  // A wider look gives a larger end, up to twice the radius: for a radius of 8, a width of 1 gives
  // 12, and 2 or more gives 16.
  if (impact !== 'none') IMPACTS[impact](shot, shot.radius * (1 + 0.5 * Math.min(2, width)));
}
