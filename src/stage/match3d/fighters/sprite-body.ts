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
import { makeSpriteMaterial, type SpriteMaterial } from '../../kit3d/billboard';
import { billboardPlane } from '../../kit3d/geometry';
import { pinResource } from '../../kit3d/models/resources';
import {
  alphaBounds,
  boxSizeRatio,
  DEFAULT_OPAQUE_BOX,
  type OpaqueBox,
  paintedArtPath,
  stillUrls,
} from '../../kit3d/models/stills';
import { FLIPPED_ART, FLY_LIFT, type RimLift } from '../../kit3d/models/tuning';
import { loadBitmap, type Picture } from '../../kit3d/page/prefetch';
import { loadFirstTexture } from '../../kit3d/page/textures';
import type { FighterMotion } from './motion';
import { bakeNormalMap } from './normal-map';
import type { DrawnFighter } from './types';

interface SpriteBodyOptions {
  readonly size: number;
  readonly look: RimLift | undefined;
  /** Opacity while hidden in a bush. */
  readonly hiddenOpacity: number;
  /** A model is on its way, so the picture only stands in. */
  readonly standIn: boolean;
}

const CRATE_PICTURE = '/assets/terrain/obstacle/crate.webp';
const LEAN = 0.7;
/** A picture that leans toward the camera looks this much taller than something upright of its height. */
const LEANING_GAIN = 1.7;
const SHADOW_OPACITY = 0.34;

const plane = pinResource(billboardPlane());
const opaqueBoxes = new Map<string, OpaqueBox>();

export class SpriteBody {
  readonly group = new Group();
  readonly material: SpriteMaterial;
  picture: Picture | undefined;
  /** Share of the picture's height at which its opaque part ends. */
  bottom = DEFAULT_OPAQUE_BOX.b;
  /** Share of the picture's height, from its top, at which its opaque part begins. */
  private top = DEFAULT_OPAQUE_BOX.t;
  /** Makes a still look as large as the painted art. */
  sizeFactor = 1;

  private readonly body: Mesh;
  private readonly shadow: Mesh;
  private readonly shadowMaterial: MeshBasicMaterial;
  private readonly texture: Texture;
  private measured = false;
  private facesLeft = false;
  private shadowLength = 1;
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
      ({ image }, url) => void this.measure(image, url, art, flipped),
    );
    this.texture.wrapS = ClampToEdgeWrapping;
    this.texture.wrapT = ClampToEdgeWrapping;
    this.material = makeSpriteMaterial({ tex: this.texture, lean: LEAN, alphaTest: 0.35 });
    this.material.uniforms.uLift.value = options.look?.lift ?? 0;
    this.material.uniforms.uRelief.value = options.look?.relief ?? 1;
    this.body = setFields(new Mesh(plane, this.material), { frustumCulled: false });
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

  private async measure(picture: Picture, url: string, art: string, flipped: boolean): Promise<void> {
    if (this.disposed) return;
    const box = opaqueBox(url, picture);
    this.picture = picture;
    this.bottom = box.b;
    this.top = box.t;
    if (url === art) {
      this.facesLeft = flipped;
      if (!this.options.standIn && urlSwitch('nm') !== '0') this.lightBy(picture);
    } else {
      const artBox = opaqueBoxes.get(art) ?? (await loadOpaqueBox(art));
      this.sizeFactor = artBox ? boxSizeRatio(artBox, box) : 1;
    }
    this.measured = true;
  }

  private lightBy(picture: Picture): void {
    const normalMap = bakeNormalMap(picture);
    this.material.uniforms.uNormal.value = normalMap ?? null;
    this.material.uniforms.uLitK.value = normalMap ? 1 : 0;
  }
}

async function loadOpaqueBox(url: string): Promise<OpaqueBox | undefined> {
  const bitmap = await loadBitmap(url);
  const box = bitmap && opaqueBox(url, bitmap);
  bitmap?.close();
  return box;
}

function opaqueBox(url: string, picture: CanvasImageSource): OpaqueBox {
  const box = opaqueBoxes.get(url) ?? alphaBounds(picture);
  opaqueBoxes.set(url, box);
  return box;
}
