// One drawn fighter: its body (a model, a picture or a practice crate), the marks under its feet and its aura.
// The game world updates it once a frame; the match controller calls its reactions.
import { type Color, Group, type Vector3 } from 'three';
import { urlSwitch } from '../../../base/platform/address';
import { own } from '../../../game/core/own';
import { attempt } from '../../../game/core/report';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { Point } from '../../../game/sim';
import { CREATURE_ACTORS } from '../../kit3d/actor/creature-actors';
import { typeColor } from '../../kit3d/element-colors';
import { groundLumaAt, outlineMode } from '../../kit3d/ground-luma';
import { type ModelClass, stageAuraLevel } from '../../kit3d/models/catalog';
import { disposeTree } from '../../kit3d/models/resources';
import { displaySize, modelScaleFor, RIM_LIFT } from '../../kit3d/models/tuning';
import { smallScreen } from '../../kit3d/power/power-caps';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { hullGeometry } from '../../kit3d/shading/hull';
import { TrainingCrate } from '../crates/training-crate';
import { AuraSprites } from './aura-sprites';
import { GroundMarks } from './ground-marks';
import { drawnGrowth, leant } from './lean';
import { ModelBody } from './model-body';
import { FighterMotion, MOTION_SECONDS } from './motion';
import { Outline } from './outline';
import { SpriteBody } from './sprite-body';
import { type DrawnFighter, type FighterSide, usualRadius } from './types';

export type { DrawnFighter, FighterSide };

const CRATE_SIZE_IN_RADII = 3.4;
/** A picture faces the camera, and at its full size would be much larger than the model that it stands in for. */
const STAND_IN_SIZE = 0.7;
/** In a model's heights: some rear up as they attack. */
const TAG_HEIGHT = 1.12;
const TYPELESS_COLOR = 0xff6a55;
const HIDDEN_OPACITY = { me: 0.5, ally: 0.28, foe: 0.28 };
const FOOTFALLS = { mostWaiting: 8, liveMs: 600 };

export class FighterView {
  /** Stands at the fighter's place on the ground. */
  readonly root = new Group();
  readonly isCrate: boolean;
  /** Where feet came down, in simulation coordinates. The reader empties it. */
  readonly steps: Point[] = [];
  /** Set by the game world while neither the fighter nor its shadow reaches into the camera's view. */
  far = false;
  /** Set by the game world while the hero sees into bushes. */
  spotted = false;

  private readonly usualSize: number;
  private readonly color: number;
  private readonly motion: FighterMotion;
  private readonly sprite: SpriteBody;
  private readonly marks: GroundMarks;
  private readonly outline: Outline;
  private readonly crate: TrainingCrate | undefined;
  private readonly stageGlow: { readonly level: number; time: number; lively: boolean };
  private model: ModelBody | undefined;
  private aura: AuraSprites | undefined;
  private lastFootfallAt = Number.NEGATIVE_INFINITY;

  constructor(
    readonly idx: number,
    fighter: DrawnFighter,
    sunDir: Vector3,
    readonly team: FighterSide,
    modelClass: ModelClass = 'hero',
  ) {
    const { sp, stage } = fighter;
    const r = usualRadius(fighter);
    this.isCrate = fighter.target === 'c';
    this.usualSize = this.isCrate ? r * CRATE_SIZE_IN_RADII : displaySize(sp, stage, r, team === 'me');
    this.color = typeColor(fighter.type, TYPELESS_COLOR);
    const look = this.isCrate || urlSwitch('look') === '0' ? undefined : own(RIM_LIFT, sp);
    this.motion = new FighterMotion(idx, look?.bob);
    this.model = this.isCrate ? undefined : this.makeModel(fighter, modelClass);
    this.crate =
      this.isCrate && urlSwitch('tcrate') !== '0'
        ? attempt('fighter.crate', () => new TrainingCrate(r, idx + 1))
        : undefined;
    const standIn = Boolean(this.model ?? this.crate);
    this.sprite = new SpriteBody(fighter, {
      size: this.usualSize * (this.model ? STAND_IN_SIZE : 1),
      look,
      hiddenOpacity: HIDDEN_OPACITY[team],
      standIn,
      color: this.color,
    });
    this.marks = new GroundMarks(team, this.color, r);
    this.outline = new Outline(this.color, team, look?.rim);
    this.stageGlow = {
      level: this.model ? stageAuraLevel(sp, stage) : 0,
      time: Math.random() * 6,
      lively: true,
    };
    for (const part of [this.sprite.group, this.marks.mesh, this.model?.group, this.crate?.group])
      if (part) this.root.add(part);
    this.setSun(sunDir);
  }

  /** Display height. */
  get size(): number {
    return this.usualSize * this.motion.growth;
  }

  /** Share of the picture's height at which its opaque part ends. */
  get bottom(): number {
    return this.sprite.bottom;
  }

  /** Glowing for a moment, from a hit. */
  get blinks(): boolean {
    return this.motion.blink > 0;
  }

  /** Seconds by which the fighter is to be drawn behind the simulation, after a held hit. */
  get hLag(): number {
    return this.motion.lag;
  }

  /** `t` and `dt` are view time, slow motion included. */
  update(fighter: DrawnFighter, place: Point, t: number, dt: number): void {
    const { motion, crate } = this;
    motion.step(fighter, t, dt);
    crate?.update(fighter.hp, fighter.max, fighter.alive, t, motion.dt, motion.pop);
    this.root.visible = !this.far && (motion.death < 1 || Boolean(crate?.debrisAlive));
    // A foe's ring tells where it can be hit, and keeps its size.
    this.marks.growth = motion.growth * (this.team === 'me' ? drawnGrowth() : 1);
    this.stand(fighter, place, t);
    this.updateModel(fighter, t, dt);
    this.sprite.update(fighter, motion, crate ? 0 : (this.model?.spritePresence ?? 1));
    this.aura?.update(t, this.size, this.marks.radius, this.sprite.lift, fighter.hidden, !fighter.alive);
    const mode = outlineMode();
    const groundLuma = groundLumaAt(place.x, place.y);
    if (!fighter.target) this.marks.face(this.model?.facingAngle ?? fighter.aim);
    this.marks.update(t, fighter.alive, motion.death, groundLuma, mode === 'glow');
    if (!this.isCrate) this.outline.apply(mode, groundLuma, this.sprite, this.model?.actor, dt);
    const givenAway = this.spotted || fighter.revealBushT > 0;
    const concealed = this.team === 'foe' && fighter.alive && fighter.hidden && !givenAway;
    this.conceal(concealed);
    this.standOut(groundLuma, !concealed && mode !== 'off', fighter.hidden);
  }

  /** `direction` is the side of the screen that the blow pushes to, -1 to 1. */
  hit(direction = 0): void {
    this.motion.hit(direction);
  }

  flinch(dx: number, dy: number, strength: number): void {
    this.model?.flinch(dx, dy, strength);
  }

  /** Freezes this view for a moment, so that a hit is felt. */
  hold(seconds: number = MOTION_SECONDS.hold): void {
    this.motion.hold(seconds);
  }

  lunge(): void {
    this.motion.lunge();
  }

  windup(): void {
    this.motion.left.windup = MOTION_SECONDS.windup;
  }

  spawnPop(): void {
    this.motion.spawnPop();
  }

  victory(): void {
    this.motion.victory = true;
  }

  defeat(): void {
    this.motion.defeat = true;
  }

  setAura(id: string | null | undefined, low: boolean): void {
    this.aura?.dispose();
    this.aura = !this.isCrate && AuraSprites.supported(id) ? new AuraSprites(this.root, id, low) : undefined;
  }

  setHat(id: string | null | undefined, species: SpeciesId): void {
    this.model?.setHat(id, species);
  }

  setStageLook(tier: QualityTier): void {
    this.stageGlow.lively = tier !== 'low';
  }

  setColorblind(on: boolean): void {
    this.marks.setColorblind(on);
  }

  /** Colours a flat body; a model shows its statuses by what is around it. */
  setTint(tint: number): void {
    this.sprite.material.uniforms.uTint.value.setHex(tint);
  }

  setSun(sunDir: Vector3): void {
    this.sprite.setSun(sunDir);
    this.marks.setSun(sunDir);
  }

  /** The sun's direction as the camera sees it. */
  setLight(viewDirection: Vector3, color: Color): void {
    this.sprite.setLight(viewDirection, color);
  }

  modelPending(): boolean {
    const actor = this.model?.actor;
    return actor !== undefined && !actor.ready() && !actor.failed();
  }

  /** Settles when its model is there or has failed. */
  get modelSettled(): Promise<void> | undefined {
    return this.model?.actor.settled;
  }

  /** Neither its model nor a picture of it could be had. */
  isUnknown(): boolean {
    return this.sprite.isPlain && (this.model?.actor.failed() ?? !this.crate);
  }

  /** Writes where in the arena the name tag and the health bar belong. */
  placeTag(tag: Vector3): Vector3 {
    if (this.model?.actor.ready()) leant(tag.set(0, TAG_HEIGHT * this.model.height, 0), this.root.position);
    else tag.set(0, this.pictureHeight(), 0);
    return tag.add(this.root.position);
  }

  /** How far a model reaches from its centre over the ground; 0 for a picture. */
  bodyRadius(): number {
    return this.model?.radius ?? 0;
  }

  /** Writes where a model's nose and tail reach in the arena, and answers whether there is one. */
  reach(nose: Vector3, tail: Vector3): boolean {
    if (!this.model?.actor.ready()) return false;
    this.model.reach(nose, tail);
    for (const end of [nose, tail]) leant(end, this.root.position).add(this.root.position);
    return true;
  }

  /** Whether `steps` can be relied on for dust: a foot came down not long ago. */
  footLive(): boolean {
    return performance.now() - this.lastFootfallAt < FOOTFALLS.liveMs;
  }

  dispose(): void {
    this.dropModel();
    this.setAura(undefined, false);
    this.sprite.dispose();
    this.crate?.dispose();
    disposeTree(this.root.removeFromParent());
  }

  private makeModel(fighter: DrawnFighter, cls: ModelClass): ModelBody | undefined {
    const { sp, stage } = fighter;
    const makeActor = urlSwitch('models') === '0' ? undefined : own(CREATURE_ACTORS, sp);
    if (!makeActor) return undefined;
    const smooth =
      this.team === 'me' || (cls === 'hero' && !smallScreen(window.innerWidth, window.innerHeight));
    return new ModelBody(
      makeActor({ cls, stage, smooth, asOne: true, shadowShape: hullGeometry }),
      modelScaleFor(stage, usualRadius(fighter), this.team === 'me'),
      this.team,
      fighter,
      (x, y) => {
        this.lastFootfallAt = performance.now();
        if (this.steps.length < FOOTFALLS.mostWaiting) this.steps.push({ x, y });
      },
    );
  }

  private pictureHeight(): number {
    if (!this.isCrate) return this.sprite.apparentHeight * this.motion.growth;
    return this.size * this.sprite.sizeFactor * (0.95 - 0.5 * (1 - this.bottom));
  }

  private stand({ dizzyT, alive }: DrawnFighter, { x, y }: Point, t: number): void {
    const wobble = Number(dizzyT > 0 && alive);
    const angle = 24 * t + 2.1 * this.idx;
    this.root.position.set(x + wobble * 4.6 * Math.sin(angle), 0, y + wobble * 3.1 * Math.cos(1.3 * angle));
  }

  private updateModel(fighter: DrawnFighter, t: number, dt: number): void {
    if (this.model?.actor.failed()) this.dropModel();
    const { model, stageGlow } = this;
    if (!model) return;
    model.replaceSprite(dt, this.sprite.wasDrawn);
    model.update(fighter, this.motion, t, this.far);
    this.marks.blobRadius = Math.max(1.2 * fighter.r, 1.1 * model.radius);
    if (stageGlow.level === 0) return;
    stageGlow.time += dt;
    const wave = Math.sin(3.1 * stageGlow.time);
    const pulsing = stageGlow.level === 2 && stageGlow.lively;
    const strength = (stageGlow.level === 1 ? 0.75 : 1.25) * (pulsing ? 0.78 + 0.22 * wave : 1);
    model.actor.setStage(this.color, strength * (this.team === 'foe' ? 0.85 : 1));
    this.marks.pulseStageRing(wave, pulsing && fighter.alive);
  }

  /** A foe in a bush is as faint in 3D as its picture would be, and no ring gives it away. */
  private conceal(concealed: boolean): void {
    this.marks.mesh.visible = !concealed;
    this.model?.actor.setOpacity(concealed ? HIDDEN_OPACITY.foe : 1);
  }

  /** The own fighter, and one who is seen in a bush, are drawn whole, over whatever stands in front of them. */
  private standOut(groundLuma: number, hasLine: boolean, inBush: boolean): void {
    const overScenery = this.team === 'me' || inBush;
    this.model?.contour.place(this.root.position.z, {
      hasLine,
      overScenery,
      groundLuma,
      struck: this.blinks,
    });
    this.marks.overScenery = overScenery && this.model?.spritePresence === 0;
    this.marks.inBush = inBush;
  }

  private dropModel(): void {
    this.model?.dispose();
    this.model = undefined;
  }
}
