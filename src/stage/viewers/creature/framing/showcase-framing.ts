// The full-screen showcase: an orbit camera around a creature that is two units tall, over a glowing disc.

import { CircleGeometry, Group, MathUtils, Mesh, MeshBasicMaterial, RingGeometry, type Texture } from 'three';
import { clamp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { blankPen, colorTexture } from '../../runtime/canvas-texture';
import type { Figure } from '../figure';
import type { IdleLife } from '../idle-life';
import type { CreatureView, Framing } from '../view';
import { centreAndProfile, type FootprintProfile } from './footprint';
import { installShowcaseGestures, type Orbit } from './showcase-gestures';

const HEIGHT = 2;
const LENS = { fov: 30, near: 0.05, far: 100 };
const START = { pitch: 0.2, zoom: 1, yaw: 0.67 };
const ZOOM = { least: 0.6, most: 2.4 };
const PITCH = { least: -0.05, most: 0.8 };
const ROOM = { height: 1.18, width: 1.04, aim: 0.47 };
const DISC = { spread: 1.3, least: 0.55, pixels: 256, lift: 0.004 };

/**
 * The profile is taken before `fit` scales the root, and sampling stops the clips, so idling
 * starts again after it. Gestures come last, as they drive the finished showcase.
 */
export async function frameAsShowcase(view: CreatureView, figure: Figure, life: IdleLife): Promise<Framing> {
  const showcase = new Showcase(view, figure, await centreAndProfile(figure, life.gestures));
  figure.startIdle();
  showcase.reset();
  installShowcaseGestures(view, showcase, life);
  return showcase;
}

/**
 * Pitch, zoom and distance move the camera; yaw belongs to the turntable, so the camera stays in
 * the plane x = 0.
 */
class Showcase implements Framing, Orbit {
  readonly decor: Group;
  zoom = START.zoom;
  private pitch = START.pitch;
  private distance = 1;

  constructor(
    private readonly view: CreatureView,
    private readonly figure: Figure,
    private readonly profile: FootprintProfile,
  ) {
    this.decor = glowDisc(view.query.tint);
    view.scene.add(this.decor);
  }

  fit(width: number, height: number): void {
    // The last bin ends at the top of the creature: 1.8 high gives a scale of 1.11. The lower
    // bound keeps a height of zero from dividing.
    const scale = HEIGHT / Math.max(this.profile.bins.at(-1)?.[0] ?? 0, 0.001);
    const radius = this.profile.rho * scale;
    const aspect = width / height;
    const halfView = Math.tan(MathUtils.degToRad(LENS.fov / 2));
    this.figure.root.scale.setScalar(scale);
    this.decor.scale.setScalar(Math.max(DISC.spread * radius, DISC.least));
    // Far enough for both height and width. With a radius of 1, an aspect of 0.5 needs 1.04 / 0.5
    // = 2.08 against 1.18 for the height, so the distance is 2.08 / 0.268 = 7.76.
    this.distance = Math.max((HEIGHT / 2) * ROOM.height, (radius * ROOM.width) / aspect) / halfView;
    setFields(this.view.camera, LENS, { aspect }).updateProjectionMatrix();
    this.placeCamera();
  }

  zoomTo(zoom: number): void {
    this.zoom = clamp(zoom, ZOOM.least, ZOOM.most);
    this.placeCamera();
  }

  tilt(radians: number): void {
    this.pitch = clamp(this.pitch + radians, PITCH.least, PITCH.most);
    this.placeCamera();
  }

  reset(): void {
    this.pitch = START.pitch;
    this.view.turntable.reset(START.yaw);
    // Last, since it also places the camera and so applies the pitch set above.
    this.zoomTo(START.zoom);
  }

  private placeCamera(): void {
    const { camera } = this.view;
    // Zooming divides the distance, so at 2 the camera is half as far away.
    const [aim, distance] = [ROOM.aim * HEIGHT, this.distance / this.zoom];
    camera.position.set(0, aim + Math.sin(this.pitch) * distance, Math.cos(this.pitch) * distance);
    camera.lookAt(0, aim, 0);
  }
}

function glowDisc(color: string): Group {
  // Disc and ring lie in one plane, and without depth writes neither hides the other.
  const glow = { color, transparent: true, depthWrite: false, toneMapped: false };
  const disc = new Group().add(
    new Mesh(new CircleGeometry(1, 64), new MeshBasicMaterial({ ...glow, map: glowDiscTexture() })),
    new Mesh(new RingGeometry(0.93, 1, 96), new MeshBasicMaterial({ ...glow, opacity: 0.55 })),
  );
  // Lifted before it is turned: `translateY` follows the object's own y axis, which points along
  // the ground afterwards.
  return disc.translateY(DISC.lift).rotateX(-Math.PI / 2);
}

function glowDiscTexture(): Texture {
  const pen = blankPen(DISC.pixels);
  const half = DISC.pixels / 2;
  // White, so that the material's color tints it, and fully clear where the circle ends, so that
  // the disc itself shows no edge.
  const fade = pen.createRadialGradient(half, half, 0, half, half, half);
  fade.addColorStop(0, 'rgba(255, 255, 255, 0.55)');
  fade.addColorStop(0.55, 'rgba(255, 255, 255, 0.18)');
  fade.addColorStop(1, 'rgba(255, 255, 255, 0)');
  pen.fillStyle = fade;
  pen.fillRect(0, 0, DISC.pixels, DISC.pixels);
  return colorTexture(pen);
}
