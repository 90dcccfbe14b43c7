// How Shadowpanther's shots fly and end.
import { anyAngle } from '../../../chance';
import type { DrawSet } from '../../shot';
import { type Burst, starburst } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';

/**
 * Only the pounceclaw impact throws these. starburst reads no gravity, lift or spin, so setting
 * them here would change nothing.
 */
const CLAW_SPARKS: Burst = {
  sprite: 'trace_04',
  from: PALETTE.pantherRim,
  to: PALETTE.pink,
  speed: 190,
  life: 0.28,
  size: 20,
};

export const SHADOWPANTHER_DRAWS: DrawSet = {
  shadowpanther: {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      shot.shade(9 * radius, PALETTE.pantherRim, 0.8);
      shot.shade(6 * radius, PALETTE.panther);
      shot.glow(5 * radius, PALETTE.pink, 0.9, 'circle_01');
      shot
        .sprite('flare_01', radius)
        .size(2 * radius)
        .tint(shot.stage === 2 ? PALETTE.pink : PALETTE.veil)
        .go();
      // The count is fixed once as the loop starts: none when the pulse is off, one wisp at stage
      // 0 and two from stage 1 up. Adding 3.1 per wisp shifts the sine by almost half a turn, so a
      // pair swings to opposite sides, up to 1.8 radii out.
      for (let wisp = shot.pulse(0.022) ? Math.min(2, 1 + shot.stage) : 0; wisp > 0; wisp--)
        shot
          .sprite('smoke_05', -14, 1.8 * radius * Math.sin(30 * shot.clock + shot.id + 3.1 * wisp))
          .solid()
          .life(0.4)
          .size(2.4 * radius, 5 * radius)
          .tint(PALETTE.panther, PALETTE.pantherRim)
          .alpha(0.85)
          .toward(shot.heading, -30)
          .tumble()
          .go();
    },
    impact(shot) {
      // The claws have a fixed size, 70 down to 46, while the smoke scales with the shot and lasts
      // about twice as long, so it outlives them.
      shot.at('sha_claws', 26).life(0.22).size(70, 46).point(shot.heading).go();
      shot
        .at('smoke_05', 20)
        .solid()
        .life(0.45)
        .size(3 * shot.radius, 9 * shot.radius)
        .tint(PALETTE.panther)
        .alpha(0.9)
        .go();
    },
  },
  'shadowpanther:shadowpool': {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      // All three flat layers multiply their alpha by this and leave their sizes alone, so the
      // pool comes in by opacity. They lie at heights 2, 3 and 4 so that no two share a plane.
      const strength = shot.grown(0.125);
      shot
        .at('scorch_03', 2)
        .flat()
        .solid()
        .size(5.8 * radius)
        .tint(PALETTE.panther)
        .alpha(0.85 * strength)
        .go();
      shot
        .at('sha_ring', 3)
        .flat()
        .size(5.4 * radius)
        .alpha(0.9 * strength)
        .turn(0.8 * shot.clock)
        .go();
      shot
        .at('sha_claws', 4)
        .flat()
        .size(3.2 * radius)
        .alpha(0.9 * strength)
        .point(shot.heading)
        .go();
      if (shot.pulse(0.09))
        shot
          .at('sha_wisp', 10)
          .solid()
          .away(anyAngle(), 1.6 * radius)
          .life(0.6)
          .size(1.3 * radius, 0.2 * radius)
          .alpha(1, 1)
          .rise(50)
          .go();
    },
    impact: (shot) =>
      shot
        .at('smoke_05', 8)
        .solid()
        .life(0.35)
        .size(2.4 * shot.radius)
        .tint(PALETTE.galeDark)
        .alpha(0.6)
        .go(),
  },
  'shadowpanther:pounceclaw': {
    replace: true,
    draw(shot) {
      shot.glow(3 * shot.radius, PALETTE.pink, 0.6);
      shot
        .sprite('slash_03', 6)
        .size(2.6 * shot.radius)
        .tint(PALETTE.pantherRim)
        .point(shot.heading)
        .go();
      // The claws stay at 66 whatever the radius, unlike the glow and slash above.
      shot.sprite('sha_claws').size(66).point(shot.heading).go();
    },
    // The plain trail is measured in radii, and this shot's is a whole leap wide.
    trail(shot) {
      if (shot.every(0.04))
        shot
          .sprite('twirl_01')
          .jitter(16)
          .life(0.35)
          .size(34, 10)
          .tint(PALETTE.pink, PALETTE.panther)
          .alpha(0.85)
          .tumble(8)
          .go();
    },
    // Passing the heading replaces the random first angle: one dart flies straight on and the
    // other two leave at 120 degrees to either side.
    impact: (shot) => starburst(shot, 3, CLAW_SPARKS, shot.heading),
  },
};
