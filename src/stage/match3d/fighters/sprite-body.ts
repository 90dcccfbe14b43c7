// A fighter as a flat picture with a flat shadow: shown until its model is ready, and for good when there is none.

import {
  ClampToEdgeWrapping,
  type Color,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Texture,
  type Vector3,
} from 'three';
import { urlSwitch } from '../../../base/platform/address';
import { setFields } from '../../../game/core/records';
import type { SpeciesId } from '../../../game/rules/creatures';
import { makeSpriteMaterial, type SpriteMaterial } from '../../kit3d/billboard';
import { billboardPlane } from '../../kit3d/geometry';
import { imageLuma } from '../../kit3d/ground-luma';
import { modelStage, modelVariantId } from '../../kit3d/models/catalog';
import type { StillMeasure } from '../../kit3d/models/form-measure';
import { FORM_TABLE } from '../../kit3d/models/form-table';
import { pinResource } from '../../kit3d/models/resources';
import { alphaBounds, DEFAULT_OPAQUE_BOX, paintedArtPath, stillUrls } from '../../kit3d/models/stills';
import { FLIPPED_ART, FLY_LIFT, type RimLift } from '../../kit3d/models/tuning';
import type { Picture } from '../../kit3d/page/prefetch';
import { loadFirstTexture } from '../../kit3d/page/textures';
import type { FighterMotion } from './motion';
import { bakeNormalMap } from './normal-map';
import { plainPicture } from './plain-picture';
import type { DrawnFighter } from './types';

interface SpriteBodyOptions {
  readonly size: number;
  readonly look: RimLift | undefined;
  /** Opacity while hidden in a bush. */
  readonly hiddenOpacity: number;
  /** A model is on its way, so the picture only stands in. */
  readonly standIn: boolean;
  readonly color: number;
}

const CRATE_PICTURE = '/assets/terrain/obstacle/crate.webp';
const LEAN = 0.7;
/** A picture that leans toward the camera looks this much taller than something upright of its height. */
const LEANING_GAIN = 1.7;
const SHADOW_OPACITY = 0.34;

const plane = pinResource(billboardPlane());

export class SpriteBody {
  readonly group = new Group();
  readonly material: SpriteMaterial;
  /** Mean brightness of the picture's opaque part. */
  luma = imageLuma(undefined);
  /** Share of the picture's height at which its opaque part ends. */
  bottom = DEFAULT_OPAQUE_BOX.b;
  /** Share of the picture's height, from its top, at which its opaque part begins. */
  private top = DEFAULT_OPAQUE_BOX.t;
  /** Makes a still look as large as the painted art. */
  sizeFactor = 1;
  /** No picture of it could be had. */
  isPlain = false;
  /** Whether anyone can have seen it. */
  wasDrawn = false;

  private readonly body: Mesh;
  private readonly shadow: Mesh;
  private readonly shadowMaterial: MeshBasicMaterial;
  private readonly texture: Texture;
  private measured = false;
  private facesLeft = false;
  private shadowLength = 1;
  /** By a model. */
  private replaced = false;
  private disposed = false;

  constructor(
    fighter: DrawnFighter,
    private readonly options: SpriteBodyOptions,
  ) {
    const isCrate = fighter.target === 'c';
    const art = isCrate ? CRATE_PICTURE : paintedArtPath(fighter.sp, fighter.stage);
    const stills = isCrate || urlSwitch('models') === '0' ? [] : stillUrls(fighter.sp, fighter.stage);
    const flipped = !isCrate && FLIPPED_ART.has(fighter.sp);
    this.texture = loadFirstTexture(
      [...stills, art],
      ({ image }, url) => this.measure(image, url === art ? undefined : knownStill(fighter.sp, url), flipped),
      () => this.showPlain(),
    );
    this.texture.wrapS = ClampToEdgeWrapping;
    this.texture.wrapT = ClampToEdgeWrapping;
    this.material = makeSpriteMaterial({ tex: this.texture, lean: LEAN, alphaTest: 0.35 });
    this.material.uniforms.uLift.value = options.look?.lift ?? 0;
    this.material.uniforms.uRelief.value = options.look?.relief ?? 1;
    this.body = setFields(new Mesh(plane, this.material), { frustumCulled: false });
    this.body.onBeforeRender = () => {
      this.wasDrawn = true;
    };
    // The alpha test sees the opacity too, so it must stay below that of a faint shadow.
    this.shadowMaterial = new MeshBasicMaterial({
      map: this.texture,
      color: 0x000000,
      alphaTest: 0.02,
      transparent: true,
      depthWrite: false,
      side: DoubleSide,
    });
    this.shadow = setFields(new Mesh(plane, this.shadowMaterial), { renderOrder: 3 });
    this.shadow.position.y = 0.9;
    this.group.add(this.body, this.shadow);
  }

  /** Height of the picture's lower edge. */
  get lift(): number {
    return this.body.position.y - (1 - this.bottom) * this.body.scale.y;
  }

  /** The height above the fighter's place that is level, on the screen, with the top of the figure. */
  get apparentHeight(): number {
    return this.options.size * this.sizeFactor * (this.bottom - this.top) * LEANING_GAIN;
  }

  /** The shadow falls away from the sun. */
  setSun(sunDir: Vector3): void {
    this.shadowLength = (Math.hypot(sunDir.x, sunDir.z) || 1) / Math.max(0.2, sunDir.y);
    this.shadow.rotation.set(-Math.PI / 2, Math.atan2(sunDir.x, sunDir.z), 0, 'YXZ');
  }

  setLight(viewDirection: Vector3, color: Color): void {
    this.material.uniforms.uLightV.value.copy(viewDirection);
    this.material.uniforms.uLightCol.value.copy(color);
  }

  /** `presence` falls from 1 to 0 as a model takes over. */
  update(fighter: DrawnFighter, motion: FighterMotion, presence: number): void {
    const { death, hop, flip } = motion;
    const { r, aim, hidden } = fighter;
    const size = this.options.size * this.sizeFactor * (1 - 0.6 * death) * motion.pop * motion.growth;
    const width = size * motion.squash.wide * Math.max(0.05, Math.abs(flip));
    const height = size * motion.squash.tall;
    const reach = 0.5 * motion.thrust * r;
    const rise = hop + (fighter.flyT > 0 ? r * FLY_LIFT : 0) + 1.2 * death * r;
    this.body.position.set(Math.cos(aim) * reach, rise, Math.sin(aim) * reach);
    this.body.scale.set(width, height, size);
    this.group.visible = this.measured && presence > 0;
    if (this.measured && presence === 0 && !this.replaced) {
      // The graphics card needs the picture no more.
      this.texture.dispose();
      this.replaced = true;
    }
    if (!this.group.visible) return;
    const mirror = flip < 0 === this.facesLeft ? 1 : -1;
    const { uniforms } = this.material;
    uniforms.uFlash.value = 0.9 * Math.max(motion.blink, death);
    uniforms.uAlpha.value = (hidden ? this.options.hiddenOpacity : 1 - 0.5 * death) * presence;
    uniforms.uMirror.value = mirror;
    uniforms.uFoot.value = 1 - this.bottom;
    uniforms.uShear.value = motion.shear;
    const grounded = Math.max(0, 1 - hop / (0.3 * r + 1));
    this.shadow.scale.set(0.86 * width * mirror, 0.8 * height * this.shadowLength, 1);
    this.shadowMaterial.opacity =
      SHADOW_OPACITY * (1 - death) * (hidden ? 0.4 : 1) * (0.7 + 0.3 * grounded) * presence;
  }

  dispose(): void {
    this.disposed = true;
    this.material.uniforms.uNormal.value?.dispose();
    for (const owned of [this.texture, this.material, this.shadowMaterial]) owned.dispose();
  }

  /** A still's measure is known from the forge: reading a picture back would hold up each start. */
  private measure(picture: Picture, still: StillMeasure | undefined, flipped: boolean): void {
    if (this.disposed) return;
    if (still) {
      this.bottom = still.bottom;
      this.top = still.top;
      this.luma = still.luma;
      this.sizeFactor = still.growth;
    } else {
      const box = alphaBounds(picture);
      this.bottom = box.b;
      this.top = box.t;
      this.luma = imageLuma(picture);
      this.facesLeft = flipped;
      if (!this.options.standIn && urlSwitch('nm') !== '0') this.lightBy(picture);
    }
    this.measured = true;
  }

  private showPlain(): void {
    if (this.disposed) return;
    this.isPlain = true;
    const image = plainPicture(this.options.color);
    this.luma = imageLuma(image);
    setFields(this.texture, { image, needsUpdate: true });
    this.measured = true;
  }

  private lightBy(picture: Picture): void {
    const normalMap = bakeNormalMap(picture);
    this.material.uniforms.uNormal.value = normalMap ?? null;
    this.material.uniforms.uLitK.value = normalMap ? 1 : 0;
  }
}

/** By the file's name, since the still of another stage may have had to do. */
function knownStill(species: SpeciesId, url: string): StillMeasure {
  const forms = FORM_TABLE[species];
  const named = forms.find((_, stage) => url.includes(`/${modelVariantId(species, stage)}.`));
  return (named ?? forms[modelStage(species)]).still;
}
