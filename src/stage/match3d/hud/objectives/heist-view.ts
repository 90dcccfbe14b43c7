// The living parts of a heist: vault shields, the two eggs with their beams, speed pads and the shrine.
import { type BufferGeometry, MeshStandardMaterial, SphereGeometry } from 'three';
import { HEISTMAP } from '../../../../game/arenas';
import { attempt } from '../../../../game/core/report';
import type { DuelEvent, DuelState, Egg, HeistState, Vault } from '../../../../game/sim';
import { deform } from '../../../kit3d/geometry';
import { Instances, placed } from '../../../kit3d/instances';
import { LightShapes } from '../marks/light-shapes';
import type { ObjectiveStage } from './objective-stage';

const OURS = 0x4ade80;
const THEIRS = 0xf87171;
const GOLD = 0xffd34d;
const PAD_BLUE = 0x7dd3fc;
/**
 * Apart from the radius these are heights of the egg's centre above the floor.
 */
const EGG = { radius: 20, resting: 26, flying: 30, carried: 105 } as const;
/**
 * How long a pad or the shrine stays bright after its last use, in match seconds.
 */
const LIT_SECONDS = { pad: 1.4, shrine: 0.6 } as const;

export class HeistView {
  /**
   * May be undefined if the map could not be built. The vaults and eggs are still drawn then, and
   * only the pads and the shrine are left out.
   */
  private readonly arena;
  private readonly domes: LightShapes;
  private readonly eggs = new Instances(
    eggGeometry(),
    new MeshStandardMaterial({ emissive: 0xffa600, emissiveIntensity: 0.55, roughness: 0.3 }),
    2,
    0,
  );

  constructor(
    private readonly stage: ObjectiveStage,
    arenaKind: string | undefined,
  ) {
    this.arena = attempt('hud.heistMap', () => HEISTMAP.build(HEISTMAP.idOf(arenaKind)));
    this.domes = LightShapes.domes(stage.group, 2);
    stage.group.add(this.eggs.mesh);
  }

  /**
   * Some events carry their own place; the others name a team, pad or fighter, whose place is
   * looked up in the current state. `ringAt` accepts a failed lookup and draws nothing.
   */
  onEvent(event: DuelEvent, { fighters }: DuelState, { v: vaults, e: eggs }: HeistState): void {
    const { stage } = this;
    switch (event.type) {
      case 'hsCapture':
        stage.ringAt(event, 30, 420, 0.8, GOLD);
        stage.vfx.superBurst(event.x, event.y, 'storm', 'large');
        break;
      case 'hsBreach':
        stage.ringAt(vaults[event.team], 40, 380, 0.7, 0xff5555);
        break;
      case 'hsVaultHit':
        stage.ringAt(event, 6, 60, 0.25, 0xffffff);
        break;
      case 'hsPickup':
      case 'hsReturn':
      case 'hsHome':
        stage.ringAt(eggs[event.team], 10, 150, 0.45, GOLD);
        break;
      case 'hsSpeed':
        stage.ringAt(this.arena?.pads[event.pad], 10, 120, 0.4, PAD_BLUE);
        break;
      case 'hsHeal':
        stage.ringAt(fighters[event.idx], 10, 90, 0.4, OURS);
        break;
    }
  }

  /**
   * Eggs are cleared and added afresh each frame, while the domes are committed here because this
   * view owns them. The floor marks and beams belong to the stage, whose own `update` commits them
   * after this call.
   */
  update({ t }: DuelState, heist: HeistState, ownTeam: unknown, clock: number, pulse: number): void {
    const { marks } = this.stage;
    this.eggs.clear();
    for (const [team, vault] of heist.v.entries()) {
      this.drawVault(vault, team === ownTeam ? OURS : THEIRS, clock);
      // The team number shifts the clock by a second, so the two eggs do not bob and sway in step.
      this.drawEgg(heist.e[team], team === ownTeam, clock + team, pulse);
    }
    // Must come before the early return below, or a heist without a built map would lose its
    // shields.
    this.domes.commit(clock);
    if (!this.arena) return;

    // `padT` runs parallel to the map's pads: the same index gives the time at which that pad was
    // last used.
    for (const [index, { x, y, r }] of this.arena.pads.entries())
      marks.pen(PAD_BLUE).disc(x, y, r, t - heist.padT[index] < LIT_SECONDS.pad ? 0.7 : 0.18 + 0.08 * pulse);
    const { shrine } = this.arena;
    const healing = t - heist.shrineAt < LIT_SECONDS.shrine;
    if (shrine)
      marks
        .pen(OURS)
        .disc(shrine.x, shrine.y, shrine.r, 0.1, healing ? 0.9 : 0.4 + 0.15 * pulse, 0.1 * shrine.r);
  }

  /** The shield grows faint as it is worn down, and blinks once it is broken. */
  private drawVault({ x, y, domeR, padR, hp, max, broken }: Vault, colour: number, clock: number): void {
    // A full shield gives 0.28, one at half 0.18 and one at zero 0.08. A broken one jumps between
    // 0.04 and 0.1, about three times a second. The check on `max` avoids dividing zero by zero.
    const strength = broken
      ? 0.04 + (Math.sin(20 * clock) > 0 ? 0.06 : 0)
      : 0.08 + 0.2 * (max > 0 ? hp / max : 0);
    this.domes.add(x, y, 0, domeR, domeR, colour, 4 * strength);
    this.stage.marks
      .pen(colour)
      .disc(x, y, padR, 0.16)
      .ring(x, y, 1.03 * domeR, 0.06 * domeR, 0.6);
  }

  private drawEgg(egg: Egg, ours: boolean, clock: number, pulse: number): void {
    const { stage } = this;
    const { x, y, z, st: place, rp: returned, ct: contested } = egg;
    // `z` counts only in flight. A carried egg hangs at a fixed height above its carrier, and one
    // in a vault or dropped on the floor bobs by 4 either way.
    const height =
      place === 'carried'
        ? EGG.carried
        : place === 'flying'
          ? EGG.flying + z
          : EGG.resting + 4 * Math.sin(3 * clock);
    // The match plane is x and y, but the scene's y points up, so the height goes in the middle.
    this.eggs.add(placed(x, height, y, 0.3 * Math.sin(1.8 * clock), 1, 1, 1), GOLD);
    // An egg at home needs no beam and no edge arrow; from here on only eggs away from their vault
    // are marked.
    if (place === 'vault') return;
    stage.beams.add(x, y, 0, 14, 420, GOLD, 0.14 + 0.12 * pulse);
    stage.point(egg, ours ? '#4ade80' : '#facc15', ours ? 'mark.yourEgg' : 'mark.enemyEgg');
    // The disc shows how far the return has come: its radius is 16 at 0, 48 at 0.5 and 80 at 1,
    // where it fills the ring.
    if (place === 'dropped')
      stage.marks
        .pen(contested ? 0xff6a55 : 0x7cff9b)
        .disc(x, y, 80 * (0.2 + 0.8 * returned), 0.35)
        .ring(x, y, 80, 3, 0.8);
  }
}

/** Narrower at the top, and leaning back so that the steep camera sees an egg and not a ball. */
function eggGeometry(): BufferGeometry {
  const egg = deform(new SphereGeometry(EGG.radius, 20, 16), (vertex) => {
    // The width factor falls from 1.06 at the bottom (y = -20) to 0.74 at the top (y = 20).
    const waist = 0.9 - (0.16 * vertex.y) / EGG.radius;
    vertex.set(vertex.x * waist, vertex.y * 1.2, vertex.z * waist);
  });
  return egg.rotateX(-0.75);
}
