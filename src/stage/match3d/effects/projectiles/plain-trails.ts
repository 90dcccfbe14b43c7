// What a shot leaves behind, unless its species has a trail of its own.
import { between, random } from '../chance';
import type { TrailKind } from './look-tables';
import type { Shot, ShotDraw } from './shot';

const INTERVAL = { clouds: 0.05, others: 0.032 } as const;
const STILL_BELOW = 30;

const TRAILS: Readonly<Record<TrailKind, ShotDraw>> = {
  spark(shot) {
    const { r, K, a } = shot;
    shot
      .sprite('trace_04')
      .life(0.26)
      .size(1.6 * r, 0.4 * r)
      .tint(K.hot, K.mid)
      .alpha(shot.own ? 0.8 : 1)
      .toward(a, -120)
      .drift(15)
      .rise(between(-18, 42))
      .stretch(4.5)
      .drag(1.5)
      .go();
  },
  flame(shot) {
    const { r, K, a } = shot;
    shot
      .sprite('flame_05')
      .life(0.32)
      .size(3 * r, 0.9 * r)
      .tint(K.hot, K.dark)
      .alpha(0.9)
      .toward(a, -60)
      .drift(15)
      .rise(50)
      .stretch(1.9)
      .drag(1.2)
      .go();
  },
  embers(shot) {
    const { r, K } = shot;
    shot
      .sprite('spark_05')
      .life(0.5)
      .size(1.4 * r, 2)
      .tint(K.hot, K.mid)
      .drift(15)
      .rise(between(40, 100))
      .drag(0.8)
      .tumble()
      .go();
    if (random() < 0.3)
      shot
        .sprite('smoke_05')
        .solid()
        .life(0.6)
        .size(2 * r, 4.5 * r)
        .tint(K.smoke)
        .alpha(0.3)
        .rise(30)
        .tumble()
        .go();
  },
  smoke(shot) {
    const { r, K } = shot;
    shot
      .sprite('smoke_05')
      .solid()
      .life(0.5)
      .size(1.6 * r, 3.6 * r)
      .tint(K.hot, K.smoke)
      .alpha(0.42)
      .drift(9)
      .rise(30)
      .tumble(0.5)
      .go();
  },
  drops(shot) {
    const { r, K } = shot;
    shot
      .sprite('circle_05')
      .life(0.45)
      .size(0.9 * r, 0.5 * r)
      .tint(K.hot, K.mid)
      .alpha(0.9)
      .drift(15)
      .rise(between(40, 120), 700)
      .go();
  },
  leaves(shot) {
    const { r, K } = shot;
    shot
      .sprite('slash_01')
      .solid()
      .life(0.6)
      .size(1.8 * r, 1.1 * r)
      .tint(K.mid, K.acc)
      .alpha(0.95)
      .drift(22)
      .rise(between(30, 80), 120)
      .drag(1.4)
      .tumble(7)
      .go();
  },
  shards(shot) {
    const { r, K } = shot;
    shot
      .sprite('star_06')
      .life(0.4)
      .size(2.2 * r, 0.8 * r)
      .tint(K.hot, K.mid)
      .drift(30)
      .rise(20)
      .stretch(2.4)
      .drag(2)
      .go();
  },
  void(shot) {
    const { r, K } = shot;
    shot
      .sprite('twirl_01')
      .life(0.45)
      .size(2.2 * r, 0.6 * r)
      .tint(K.acc, K.dark)
      .alpha(0.85)
      .drift(15)
      .rise(20)
      .tumble(8)
      .go();
  },
  dust(shot) {
    const { r, K } = shot;
    shot
      .at('smoke_05', 8)
      .solid()
      .life(0.6)
      .size(2.4 * r, 5 * r)
      .tint(K.smoke)
      .alpha(0.4)
      .drift(15)
      .rise(30)
      .tumble()
      .go();
  },
};

/** A shot that lies still leaves nothing: the pile would only hide it. */
export function plainTrail(shot: Shot): void {
  const { trail } = shot.look;
  shot.trailWaited += shot.dt;
  if (
    shot.speed < STILL_BELOW ||
    shot.trailWaited < (trail === 'smoke' || trail === 'dust' ? INTERVAL.clouds : INTERVAL.others) / shot.v.qk
  )
    return;
  shot.trailWaited = 0;
  TRAILS[trail](shot);
}
