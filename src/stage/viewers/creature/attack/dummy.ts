// The straw target of an attack preview, and the wall that a bouncing shot needs. In the simulation's units.
import {
  BoxGeometry,
  CircleGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshLambertMaterial,
  type Texture,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import type { ArenaObstacle } from '../../../../game/sim';
import { blankPen, colorTexture } from '../../runtime/canvas-texture';

const COLORS = { wood: '#8a6238', straw: '#cfa85a', rings: ['#f4efe2', '#d8412f'] };
/**
 * The radii run 62, 49.5, 37, 24.5 and 12 pixels, so the outermost stays 2 pixels inside the edge
 * of the 128-pixel square.
 */
const TARGET = { pixels: 128, rings: 5, outer: 62, step: 12.5 };
const SPRING = { stiffness: 70, damping: 5.5, push: 1.4, pushByWeight: 2.4, lean: -0.35 };
const FLASH_FADES = 4.2;
const WALL_HEIGHT = 0.42;

/**
 * Drawn for the first dummy and shared by all later ones, so it must outlive any single dummy.
 */
let target: Texture | undefined;

export class TrainingDummy {
  readonly group = new Group();
  private readonly face: MeshLambertMaterial;
  private tilt = 0;
  private velocity = 0;
  private flash = 0;

  constructor(radius: number, height: number) {
    target ??= targetTexture();
    this.face = new MeshLambertMaterial({ map: target });
    const wood = new MeshLambertMaterial({ color: COLORS.wood });
    const straw = new MeshLambertMaterial({ color: COLORS.straw });
    const shade = new MeshBasicMaterial({ color: 0, transparent: true, opacity: 0.28, depthWrite: false });
    // A cylinder stands along y. The first turn lays it along x with its top cap towards the
    // attacker, the second swings that cap towards the side camera. The cap gets the rings, as the
    // materials go side, top, bottom.
    const drum = new CylinderGeometry(0.78 * radius, 0.78 * radius, 0.55 * radius, 28)
      .rotateZ(Math.PI / 2)
      .rotateY(0.62);
    const arm = new BoxGeometry(0.3 * radius, 0.3 * radius, 1.9 * radius).translate(0.05 * radius, 0, 0);
    this.group.add(
      new Mesh(new CylinderGeometry(0.95 * radius, 1.05 * radius, 8, 24), wood).translateY(4),
      new Mesh(new CylinderGeometry(0.16 * radius, 0.2 * radius, 0.7 * height, 12), wood).translateY(
        0.35 * height + 6,
      ),
      new Mesh(drum, [straw, this.face, straw]).translateY(0.68 * height),
      new Mesh(arm, wood).translateY(0.46 * height),
      new Mesh(new CircleGeometry(1.2 * radius, 24).rotateX(-Math.PI / 2), shade).translateY(0.4),
    );
  }

  /** `weight` from 0 to 1; it tips the way that `dx` points. */
  hit(dx: number, weight: number): void {
    // A `dx` of 0 counts as forwards, so every hit gives a push, from 1.4 up to 3.8. Pushes add up
    // when hits follow closely.
    this.velocity += (Math.sign(dx) || 1) * (SPRING.push + SPRING.pushByWeight * weight);
    this.flash = 1;
  }

  update(dt: number): void {
    // The speed is updated before the tilt that uses it, which keeps the spring from gaining swing
    // at ordinary frame times. The damping is weak enough for it to sway a few times before it
    // rests.
    this.velocity -= (SPRING.stiffness * this.tilt + SPRING.damping * this.velocity) * dt;
    this.tilt += this.velocity * dt;
    // A full flash is gone after 1 / 4.2, about 0.24 s.
    this.flash = Math.max(0, this.flash - FLASH_FADES * dt);
    this.group.rotation.z = SPRING.lean * this.tilt;
    this.face.emissive.setRGB(0.9, 0.55, 0.2).multiplyScalar(this.flash);
  }
}

/**
 * `hw` and `hh` are half sizes, hence the doubling. The simulation's y becomes z, and the box is
 * raised by half its height to stand on the ground.
 */
export function wallOf({ x, y, hw = 0, hh = 0 }: ArenaObstacle, creatureHeight: number): Mesh {
  const height = WALL_HEIGHT * creatureHeight;
  const box = new BoxGeometry(2 * hw, height, 2 * hh).translate(x, height / 2, y);
  return new Mesh(box, new MeshLambertMaterial({ color: COLORS.wood }));
}

function targetTexture(): Texture {
  const pen = blankPen(TARGET.pixels);
  pen.fillStyle = COLORS.straw;
  pen.fillRect(0, 0, TARGET.pixels, TARGET.pixels);
  // From the largest to the smallest, since each disc covers the middle of the one before.
  for (let ring = 0; ring < TARGET.rings; ring++) {
    pen.fillStyle = COLORS.rings[ring % 2];
    pen.beginPath();
    pen.arc(TARGET.pixels / 2, TARGET.pixels / 2, TARGET.outer - TARGET.step * ring, 0, TAU);
    pen.fill();
  }
  return colorTexture(pen);
}
