// The crates that hold shards: plain ones, supply caches and the rally crate. All of a kind of part is one draw call.
import { Color, MeshBasicMaterial, type MeshStandardMaterial, Object3D } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { lehmerStream } from '../../../../game/core/rng';
import type { ArenaObstacle, DuelState } from '../../../../game/sim';
import { groundShade } from '../../../kit3d/ground-shade';
import { Instances } from '../../../kit3d/instances';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { type Bearing, poseCrate } from '../../crates/crate-kit';
import { CrateWear, isCache, isStandingCrate } from '../../crates/crate-state';
import { DebrisPool, type Toss } from '../../crates/debris';
import type { VfxSystem } from '../../effects';
import { between, random } from '../../effects/chance';
import { selfLitPaint } from '../../scenery/self-lit-paint';
import { flare } from '../feedback/flourishes';
import type { PickupStage } from './pickup-stage';
import {
  crystalChips,
  lidCrackGeometry,
  POWER_CRATE,
  powerCrateFragments,
  powerCrateGeometries,
} from './power-crate-model';

/**
 * Place, turn and size are copied when the crate is first seen, so the burst can still be drawn
 * after the obstacle has left the list.
 */
interface CrateView {
  x: number;
  y: number;
  rot?: number;
  scale: number;
  phase: number;
  leanTo: number;
  flavor: number;
  wear: CrateWear;
  /** The frame in which its crate last stood. */
  seenIn: number;
}

export const CRATE_CAPACITY = 40;

/**
 * `breakIfGone` also recognises a cache by this colour, so the cache's value must differ from the
 * other two.
 */
const FLAVORS = { cache: 0xffd34d, rally: 0xf0abfc, plain: 0xc084fc } as const;
const LIGHT = 0xe9d5ff;
const LIGHT_COLOUR = new Color(LIGHT);
const CRACK = 0x1c1040;
const TURN_SHOWN = 0.12;
const BEARING: Bearing = { squash: 0.16, shake: 2.4, lean: [0, 0.025, 0.1], sink: 2 };
const TOSS: Toss = { scatter: 0.3, speed: [140, 380], lift: [200, 420], spin: 8, extraLife: 0.08 };
/** In radii: a faint one where the sun throws it, and a strong one round the foot. The sun stands up and to the left. */
const SHADOWS = [
  { aside: 0.4, reach: 1.5, strength: 0.24 },
  { aside: 0.08, reach: 1.25, strength: 0.42 },
] as const;
const CACHE_BURST = 1.35;

/** Wood and metal lie in the light; the gem and the gap under the lid shine by themselves, in the colour of the crate. */
function cratePaint(): MeshStandardMaterial {
  // Up to the lighting, wood and metal drop the instance colour and keep their painted one, while
  // the glowing parts keep the product of both. At the end those parts replace the lit result with
  // that colour. This has to come before `colorspace_fragment`, which converts the result for
  // output.
  return patchInWorld(selfLitPaint({ vertexColors: true }), {
    key: '|crate',
    vertexHead: 'attribute float aShines;\nvarying float vShines;',
    vertex: 'vShines = aShines;\nif (aShines < 0.5) vColor.rgb = color.rgb;',
    head: 'varying float vShines;',
    instead: {
      colorspace_fragment:
        'if (vShines > 0.5) gl_FragColor.rgb = vColor.rgb;\n#include <colorspace_fragment>',
    },
  });
}

/** A chest is as broad as it is deep, so a quarter turn more or less changes nothing but the side that one sees: its front always
 * faces the camera, and what is left of the turn is held back a little, or it would seem to have toppled. */
function towardCamera(turn = 0): number {
  // A turn of 1.7 is one quarter, 1.571, plus 0.129, and shows as 0.0155. At most an eighth of a
  // turn is left over, which shows as about 0.094, or 5.4 degrees.
  const quarter = TAU / 4;
  return TURN_SHOWN * (turn - quarter * Math.round(turn / quarter));
}

/**
 * Scratch objects, overwritten for each crate; `body` is never added to the scene.
 */
const body = new Object3D();
const colour = new Color();

/**
 * Each frame `update` refills the instance layers from the standing crates and stamps their views.
 * A view without the current stamp belongs to a crate that is gone, and `breakIfGone` bursts it
 * once and forgets it.
 */
export class PowerCrates {
  readonly hooks: { hit?(x: number, y: number): void } = {};
  private readonly paint = cratePaint();
  private readonly shapes = powerCrateGeometries();
  readonly bodies = new Instances(this.shapes.closed, this.paint, CRATE_CAPACITY, 0);
  private readonly cracks = new Instances(
    lidCrackGeometry(),
    new MeshBasicMaterial({ color: CRACK }),
    CRATE_CAPACITY,
    2,
  );
  /** The badly damaged ones, whose lids have burst open. */
  private readonly burst = new Instances(this.shapes.open, this.paint, CRATE_CAPACITY, 0);
  private readonly layers = [this.bodies, this.cracks, this.burst];
  /**
   * Keyed by the obstacle object itself: a new object in the same place would burst the old view
   * and start another.
   */
  private readonly views = new Map<ArenaObstacle, CrateView>();
  private readonly chance = lehmerStream(1);
  private readonly metal: DebrisPool;
  private readonly chips: DebrisPool;
  private readonly vfx: VfxSystem;
  private frame = 0;

  constructor(private readonly stage: PickupStage) {
    this.vfx = stage.vfx;
    stage.group.add(...this.layers.map(({ mesh }) => mesh));
    this.metal = DebrisPool.boards(stage.group, 160, TOSS, this.chance);
    this.chips = DebrisPool.gems(stage.group, 140, TOSS, this.chance);
  }

  update({ arena }: DuelState, clock: number, dt: number): void {
    // Raised before any view is stamped, so that stamps from the last frame no longer match.
    this.frame++;
    for (const layer of this.layers) layer.clear();
    for (const crate of arena.obstacles) {
      if (!isStandingCrate(crate)) continue;
      const view = this.views.get(crate) ?? this.addView(crate);
      // Stamped before the view test, or a crate that leaves the picture would be taken for a
      // broken one. Its wear is followed off screen as well.
      view.seenIn = this.frame;
      const blow = view.wear.follow(crate.hp ?? 0, crate.maxHp ?? 0, dt);
      if (blow) this.onHit(view, blow === 'cracked');
      if (this.stage.inView(crate)) this.draw(view, clock, dt);
    }
    // Broken, emptied or gone from the list: all the same to the eye.
    this.views.forEach(this.breakIfGone);
    // After the bursts, so that pieces thrown in this frame already move in it.
    this.metal.update(dt);
    this.chips.update(dt);
  }

  /**
   * Being a cache wins over `rally`. The scale compares the obstacle with the model's radius of
   * 30, so a crate of radius 45 is drawn at 1.5.
   */
  private addView(crate: ArenaObstacle): CrateView {
    const { x, y, rot, r, rally } = crate;
    const flavor = isCache(crate) ? FLAVORS.cache : rally ? FLAVORS.rally : FLAVORS.plain;
    const view = {
      x,
      y,
      rot: towardCamera(rot),
      flavor,
      scale: r / POWER_CRATE.radius,
      phase: 1.7 * this.views.size,
      leanTo: TAU * this.chance(),
      wear: new CrateWear(),
      seenIn: 0,
    };
    this.views.set(crate, view);
    return view;
  }

  private draw(view: CrateView, clock: number, dt: number): void {
    const { x, y, scale, phase, flavor, wear } = view;
    const { kick, stage } = wear;
    const pulse = 0.5 + 0.5 * Math.sin(3 * clock + phase);
    // At stage 2 the glow drops to 35 percent for about a third of the time, roughly five times a
    // second.
    const flicker = stage === 2 && Math.sin(31 * clock + 3 * phase) > 0.55 ? 0.35 : 1;
    poseCrate(body, view, wear, BEARING, clock);
    // `body` has no place in the scene, so the renderer does not refresh its matrix; without this
    // call the crate would be drawn with the previous one's pose.
    body.updateMatrix();
    // Stage 2 swaps the closed chest for the open one, while stage 1 keeps the closed one and lays
    // cracks over it. At rest the glow swings between 1.1 and 1.45, and a full kick adds 2.2.
    (stage === 2 ? this.burst : this.bodies).add(
      body.matrix,
      colour
        .set(flavor)
        .lerp(LIGHT_COLOUR, 0.1)
        .multiplyScalar((1.1 + 0.35 * pulse + 2.2 * kick) * flicker),
    );
    if (stage === 1) this.cracks.add(body.matrix, 0xffffff);

    // For a radius of 30 the faint shadow lies 12 across and 8.4 down with a reach of 45, and the
    // strong one 2.4 and 1.68 with 37.5.
    const radius = POWER_CRATE.radius * scale;
    for (const { aside, reach, strength } of SHADOWS)
      this.stage.marks
        .pen(groundShade)
        .shadow(x + aside * radius, y + 0.7 * aside * radius, reach * radius, strength);
    // About five sparks a second at any frame rate, as the chance grows with `dt`.
    if (stage === 2 && random() < 5 * dt)
      this.vfx
        .sprite('spark_05', x, y, POWER_CRATE.height * scale)
        .jitter(20)
        .drift(40)
        .rise(between(60, 140), 500)
        .life(0.35)
        .size(9, 2)
        .tint(LIGHT, flavor)
        .go();
  }

  /**
   * Also runs for a crate out of view, so the `hit` hook hears of those blows too.
   */
  private onHit(view: CrateView, cracked: boolean): void {
    const { vfx } = this;
    const { x, y, scale, flavor } = view;
    vfx.ring(x, y, 12, 62 * scale, 0.22, flavor, 0.55);
    for (let left = vfx.count(5); left > 0; left--)
      vfx
        .sprite('spark_05', x, y, 32.4 * scale)
        .outward(between(140, 300))
        .rise(between(60, 200), 520)
        .life(0.3)
        .size(11, 2)
        .tint(LIGHT, flavor)
        .tumble()
        .go();
    if (cracked) {
      vfx.dust(x, y, vfx.count(3), 0, 0, 60);
      flare(vfx, view, {
        height: 37.8 * scale,
        life: 0.18,
        from: 30 * scale,
        to: 110 * scale,
        colour: LIGHT,
      });
    }
    this.hooks.hit?.(x, y);
  }

  /**
   * An arrow function, since `forEach` gets it as a bare reference and a plain method would lose
   * `this`.
   */
  private readonly breakIfGone = (view: CrateView, crate: ArenaObstacle): void => {
    if (view.seenIn === this.frame) return;
    // Deleting the current entry during `Map.forEach` is allowed and skips none of the others. It
    // also makes the burst happen only once.
    this.views.delete(crate);
    const { vfx } = this;
    const { x, y, scale, flavor } = view;
    const wide = flavor === FLAVORS.cache ? CACHE_BURST : 1;
    // Only the solid pieces depend on the view; the flare, rings, dust and scorch below are asked
    // for either way.
    if (this.stage.inView(view)) {
      this.metal.burst(view, powerCrateFragments(), scale);
      // All the chips of a burst refer to the one scratch `colour`, which the next crate drawn or
      // burst sets anew.
      this.chips.burst(
        view,
        crystalChips(this.chance, colour.set(flavor).lerp(LIGHT_COLOUR, 0.35).multiplyScalar(2)),
        scale,
      );
    }
    flare(vfx, view, {
      height: 32.4 * scale,
      life: 0.22,
      from: 70,
      to: 330 * wide,
      colour: 0xffffff,
      endColour: flavor,
    });
    vfx
      .sprite('circle_03', x, y, 2)
      .flat()
      .life(0.35)
      .size(40, 240 * wide)
      .tint(flavor)
      .alpha(0.9)
      .go();
    // For a cache the wide factor takes this ring from 170 to 229.5.
    vfx.ring(x, y, 14, 170 * wide, 0.42, LIGHT, 0.95);
    vfx.ring(x, y, 8, 105 * wide, 0.3, flavor, 0.8);
    vfx.dust(x, y, vfx.count(6), 0, 0, 96);
    // Called exactly once per vanished crate, which the test relies on to count bursts.
    vfx.scorch(x, y, 46, 5);
    for (let left = vfx.count(14); left > 0; left--)
      vfx
        .sprite('trace_04', x, y, 27 * scale)
        .outward(between(220, 520))
        .rise(between(120, 380), 560)
        .life(between(0.32, 0.52))
        .size(11, 3)
        .tint(LIGHT, flavor)
        .stretch(4)
        .drag(2.5)
        .go();
    for (let left = vfx.count(8); left > 0; left--)
      vfx
        .sprite('star_04', x, y, 30)
        .outward(between(60, 150))
        .rise(between(90, 180), -60)
        .life(0.7)
        .size(16, 4)
        .tint(LIGHT, flavor)
        .drag(3)
        .tumble()
        .go();
  };
}
