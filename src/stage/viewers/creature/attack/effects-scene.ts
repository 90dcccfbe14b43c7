// Everything of a preview but the creature: the match's own effects and zones, and the dummies.

import {
  AdditiveBlending,
  type Camera,
  CustomBlending,
  DirectionalLight,
  Group,
  HemisphereLight,
  OneFactor,
  Scene,
  SrcAlphaFactor,
  ZeroFactor,
} from 'three';
import { setFields } from '../../../../game/core/records';
import { typeMult } from '../../../../game/rules/combat';
import type { DuelEvent, DuelEventOf, DuelState } from '../../../../game/sim';
import { materialsIn, meshesIn } from '../../../kit3d/models/resources';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { ProjectileRenderer, playAtkFx, superRecipeSwitch, VfxSystem } from '../../../match3d/effects';
import { AimTelegraph } from '../../../match3d/hud/aim/telegraph';
import { ZoneLayer } from '../../../match3d/scene/zones';
import { TrainingDummy, wallOf } from './dummy';
import type { PreviewPlan } from './plan';

const DUMMY_HEIGHT = 0.95;
const LEFTOVER_SECONDS = 10;
const MUZZLE_GAP = 12;
const WINDUP_SECONDS = 0.35;
const HIT = { strongAbove: 1.2, heaviestDamage: 120 };
/** Adds colour and leaves the alpha alone. */
const LIGHT_ON_GLASS = {
  blending: CustomBlending,
  blendSrc: SrcAlphaFactor,
  blendDst: OneFactor,
  blendSrcAlpha: ZeroFactor,
  blendDstAlpha: OneFactor,
};

/**
 * One instance serves all previews. `begin` has to come first for each duel; then `hear` takes its
 * events and `update` runs once per frame. `clock` runs on from one preview to the next.
 */
export class EffectsScene {
  readonly scene = new Scene();
  private readonly vfx: VfxSystem;
  private readonly projectiles: ProjectileRenderer;
  private readonly zones: ZoneLayer;
  /**
   * Field initialisers run in order, so `scene` has to be declared above this.
   */
  private readonly telegraph = new AimTelegraph(this.scene);
  private props = new Group();
  private dummies: TrainingDummy[] = [];
  private windupLeft = 0;
  private clock = 0;
  private showsWarning = false;

  constructor(tier: QualityTier) {
    const sun = new DirectionalLight('#fff1dc', 2.2);
    sun.position.set(-300, 600, 400);
    this.scene.add(new HemisphereLight('#fff', '#4c4a58', 1.5), sun);
    this.vfx = new VfxSystem(this.scene, tier);
    this.projectiles = new ProjectileRenderer(this.scene, this.vfx);
    this.zones = new ZoneLayer(this.scene, tier);
  }

  begin(state: DuelState, { kind, dummyR, matchH }: PreviewPlan): void {
    // The switch is shared by whoever imports it, so it is set anew to match each duel.
    superRecipeSwitch.on = state.sr2;
    this.vfx.state = state;
    this.windupLeft = 0;
    this.showsWarning = kind === 'super';
    // What the last preview left hanging in the air lives out its time unseen.
    this.projectiles.clear();
    this.vfx.supers.clear();
    this.vfx.update(LEFTOVER_SECONDS);
    // Only their shapes: with their materials would go the shaders that the new ones need.
    for (const { geometry } of meshesIn(this.props.removeFromParent())) geometry.dispose();
    // Fighter 0 is the attacker, drawn elsewhere, so dummy `i` belongs to fighter `i + 1`.
    // `update` and `showHit` rely on this offset.
    this.dummies = state.fighters.slice(1).map(() => new TrainingDummy(dummyR, DUMMY_HEIGHT * matchH));
    const walls = state.arena.obstacles.map((wall) => wallOf(wall, matchH));
    this.props = new Group().add(...this.dummies.map(({ group }) => group), ...walls);
    this.scene.add(this.props);
  }

  hear(event: DuelEvent, state: DuelState): void {
    const [attacker] = state.fighters;
    // The zones get every event; the branches below then handle at most one kind each.
    this.zones.onEvents([event]);
    if (event.type === 'hit') this.showHit(event, state);
    else if (event.type === 'atkfx') playAtkFx(event, state, this.vfx);
    else if (event.type === 'superWindup') this.windupLeft = WINDUP_SECONDS;
    else if (event.type === 'super') this.vfx.supers.cast(event, attacker);
    else if (event.type === 'fire')
      this.vfx.muzzle(event.x, event.y, event.a, attacker.type, attacker.r + MUZZLE_GAP);
  }

  /**
   * The pass over the materials comes last because the calls before it may have added new ones. A
   * material it has changed no longer has additive blending, so later frames pass over it.
   */
  update(state: DuelState, camera: Camera, dt: number): void {
    const { vfx } = this;
    const [attacker, ...targets] = state.fighters;
    this.clock += dt;
    vfx.setView(camera);
    this.projectiles.update(state.projectiles, dt, this.clock);
    vfx.effects(state.effects, this.clock, state.fighters);
    this.zones.update(state, this.clock, dt, 0);
    // The countdown is turned into time elapsed: with 0.25 s left of 0.35, the wind-up is 0.1 s
    // in. Below zero it simply stays off until the next `superWindup` sets it again.
    if (this.windupLeft > 0)
      vfx.windup(attacker.x, attacker.y, attacker.type, WINDUP_SECONDS - this.windupLeft, dt);
    this.windupLeft -= dt;
    // Without a new drawing, its last one is wiped.
    if (this.showsWarning && attacker.superWindupT > 0) this.telegraph.update(state, this.clock, attacker, 0);
    else this.telegraph.marks.commit();
    vfx.update(dt);
    this.dummies.forEach((dummy, i) => {
      // Follows the fighters every frame, as the simulation may move them. Its y is the scene's z.
      dummy.group.position.set(targets[i].x, 0, targets[i].y);
      dummy.update(dt);
    });
    // Plain additive blending also adds alpha, which would lay dark patches over the page beneath.
    for (const material of materialsIn(this.scene))
      if (material.blending === AdditiveBlending) setFields(material, LIGHT_ON_GLASS);
  }

  private showHit({ idx, x, y, dmg, dtype, crit }: DuelEventOf<'hit'>, { fighters }: DuelState): void {
    // A hit on the attacker has `idx` 0 and looks up entry -1, which gives undefined, so it shows
    // nothing here.
    const dummy: TrainingDummy | undefined = this.dummies[idx - 1];
    if (!dummy) return;
    // Only the main dummy, fighter 1, can show a big hit: by a critical one, or by a type
    // multiplier above 1.2. The extra dummies get the ordinary effect.
    const isBig = idx === 1 && (crit || typeMult(dtype, fighters[idx].type) > HIT.strongAbove);
    this.vfx.hit({ x, y, type: dtype, big: isBig, damage: dmg });
    // The dummy tips away from the attacker. A damage of 60 gives weight 0.5, and from 120 on it
    // is 1.
    dummy.hit(x - fighters[0].x, Math.min(1, dmg / HIT.heaviestDamage));
  }
}
