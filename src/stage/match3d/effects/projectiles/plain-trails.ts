// What a shot leaves behind, unless its species has a trail of its own.
import { between, random } from '../chance';
import { WHITE } from '../kits';
import type { TrailKind } from './look-tables';
import type { Shot, ShotDraw } from './shot';

/**
 * Seconds between two pieces of a trail. The cloudy kinds grow as they fade and overlap sooner, so
 * they come less often: about 20 a second against 31.
 */
const INTERVAL = { clouds: 0.05, others: 0.032 } as const;
const STILL_BELOW = 30;

/**
 * Each entry leaves a single piece, now and then two, and knows nothing of time; `plainTrail`
 * decides when it is called.
 */
const TRAILS: Readonly<Record<TrailKind, ShotDraw>> = {
  // The negative speed sends the spark back along the flight. A foe's is fully opaque, one's own a
  // little fainter.
  spark(shot) {
    const { radius, kit, heading } = shot;
    shot
      .sprite('trace_04')
      .life(0.26)
      .size(1.6 * radius, 0.4 * radius)
      .tint(kit.hot, kit.mid)
      .alpha(shot.own ? 0.8 : 1)
      .toward(heading, -120)
      .drift(15)
      .rise(between(-18, 42))
      .stretch(4.5)
      .drag(1.5)
      .go();
  },
  flame(shot) {
    const { radius, kit, heading } = shot;
    // Fire has a sprite of its own, drawn solid and in white instead of the kit's colours. All
    // other kits tint the common flame.
    const ofFire = kit.id === 'fire';
    shot
      .sprite(ofFire ? 'fire_tongue' : 'flame_05')
      .solid(ofFire)
      .life(0.32)
      .size(3.2 * radius, 0.9 * radius)
      .tint(ofFire ? WHITE : kit.hot, ofFire ? WHITE : kit.mid)
      .toward(heading, -60)
      .drift(15)
      .rise(50)
      .stretch(1.4)
      .drag(1.2)
      .go();
  },
  embers(shot) {
    const { radius, kit } = shot;
    shot
      .sprite('spark_05')
      .life(0.5)
      .size(1.4 * radius, 2)
      .tint(kit.hot, kit.mid)
      .drift(15)
      .rise(between(40, 100))
      .drag(0.8)
      .tumble()
      .go();
    // About three embers in ten bring a puff of smoke along.
    if (random() < 0.3)
      shot
        .sprite('smoke_05')
        .solid()
        .life(0.6)
        .size(2 * radius, 4.5 * radius)
        .tint(kit.smoke)
        .alpha(0.3)
        .rise(30)
        .tumble()
        .go();
  },
  smoke(shot) {
    const { radius, kit } = shot;
    shot
      .sprite('smoke_05')
      .solid()
      .life(0.5)
      .size(1.6 * radius, 3.6 * radius)
      .tint(kit.hot, kit.smoke)
      .alpha(0.42)
      .drift(9)
      .rise(30)
      .tumble(0.5)
      .go();
  },
  drops(shot) {
    const { radius, kit } = shot;
    shot
      .sprite('circle_05')
      .life(0.45)
      .size(0.9 * radius, 0.5 * radius)
      .tint(kit.hot, kit.mid)
      .alpha(0.9)
      .drift(15)
      .rise(between(40, 120), 700)
      .go();
  },
  leaves(shot) {
    const { radius, kit } = shot;
    shot
      .sprite('slash_01')
      .solid()
      .life(0.6)
      .size(1.8 * radius, 1.1 * radius)
      .tint(kit.mid, kit.accent)
      .alpha(0.95)
      .drift(22)
      .rise(between(30, 80), 120)
      .drag(1.4)
      .tumble(7)
      .go();
  },
  shards(shot) {
    const { radius, kit } = shot;
    shot
      .sprite('star_06')
      .life(0.4)
      .size(2.2 * radius, 0.8 * radius)
      .tint(kit.hot, kit.mid)
      .drift(30)
      .rise(20)
      .stretch(2.4)
      .drag(2)
      .go();
  },
  void(shot) {
    const { radius, kit } = shot;
    shot
      .sprite('twirl_01')
      .life(0.45)
      .size(2.2 * radius, 0.6 * radius)
      .tint(kit.mid, kit.dark)
      .alpha(0.85)
      .drift(15)
      .rise(20)
      .tumble(8)
      .go();
  },
  // Starts at a fixed height of 8, however high the shot flies, and takes its colours from the
  // ground and not from the kit.
  dust(shot) {
    const { radius, vfx } = shot;
    shot
      .at('smoke_05', 8)
      .solid()
      .life(0.6)
      .size(2.4 * radius, 5 * radius)
      .tint(vfx.ground.raised, vfx.ground.settled)
      .alpha(0.5)
      .drift(15)
      .rise(30)
      .tumble()
      .go();
  },
};

/** A shot that lies still leaves nothing: the pile would only hide it. */
export function plainTrail(shot: Shot): void {
  const { trail } = shot.look;
  // Counted even while the shot lies still, so one that starts to move leaves its first piece at
  // once.
  shot.trailWaited += shot.dt;
  // The wait is divided by the count factor: at 0.5 the usual 0.032 becomes 0.064, so half as many
  // pieces appear. A factor of 0 makes the wait endless and the trail stays away.
  if (
    shot.speed < STILL_BELOW ||
    shot.trailWaited <
      (trail === 'smoke' || trail === 'dust' ? INTERVAL.clouds : INTERVAL.others) / shot.vfx.countFactor
  )
    return;
  // Set to zero rather than lowered by the interval, so a long frame yields one piece and no burst
  // to catch up.
  shot.trailWaited = 0;
  TRAILS[trail](shot);
}
