// Puts the pieces of one story prop in place and colours them. Sizes and offsets are shares of the prop's size.
import { type BufferGeometry, CircleGeometry } from 'three';
import {
  bakePiece,
  type ColorRule,
  colorMix,
  type FormationPart,
  type GlowRule,
  type GroundPoint,
  hexColor,
  placeGeometry,
  plusMinus,
  type Random,
  rockGeometry,
  vnoise3,
} from '../../../kit3d/geometry';
import type { Triple } from '../../looks';
import type { StoryPalette } from './recipes';

/**
 * Where a prop stands on the ground, how large it is and how it is turned. One order holds for all
 * its pieces.
 */
export interface PropOrder extends GroundPoint {
  size: number;
  yaw: number;
  palette: StoryPalette;
  brightness: number;
  /** Subdivision of its rocks. */
  detail: number;
}

/** In the prop's own frame. The tilts pivot about its base. */
interface PiecePlace {
  at?: Triple;
  scale?: Triple;
  rx?: number;
  rz?: number;
}

const CREASE = 30;
const SMALL_TILT = 0.08;

/**
 * Flanks and tops take their colours from `colors`, while the glow follows the `emit` of the
 * order's palette, so a prop can wear other colours and still shine like its map.
 */
export class PropMaker {
  constructor(
    private readonly parts: FormationPart[],
    readonly rng: Random,
    readonly order: PropOrder,
    private readonly colors: StoryPalette,
  ) {}

  rock(
    roughness: number,
    squash: number,
    floor: number,
    cuts: number,
    detail = this.order.detail,
  ): BufferGeometry {
    return rockGeometry(this.rng, { detail, amplitude: roughness, squash, floorY: floor, cuts });
  }

  /**
   * Up to 0.08 radians, about 4.6 degrees, each way. Both numbers are drawn even for a share of 0,
   * so the share does not shift the random stream.
   */
  tilt(share = 1): PiecePlace {
    return { rx: plusMinus(this.rng, SMALL_TILT) * share, rz: plusMinus(this.rng, SMALL_TILT) * share };
  }

  /** A piece in the prop's colours. */
  add(geometry: BufferGeometry, place: PiecePlace = {}): void {
    // Without `emit`, or with 0, no glow rule is passed at all.
    this.addColored(
      geometry,
      place,
      this.surfaceColor,
      this.order.palette.emit ? this.surfaceGlow : undefined,
    );
  }

  addColored(geometry: BufferGeometry, place: PiecePlace, color: ColorRule, glow?: GlowRule): void {
    const { at: [dx, dy, dz] = [0, 0, 0], scale: [sx, sy, sz] = [1, 1, 1], rx = 0, rz = 0 } = place;
    const { x, y, size, yaw } = this.order;
    // Turns the offset by the yaw before adding it to the prop's place. With size 50 and a yaw of
    // a quarter turn, an offset of [0.4, 0, 0] ends 20 toward smaller y. Height needs no turning,
    // as the yaw is about the vertical.
    const east = x + size * (dx * Math.cos(yaw) + dz * Math.sin(yaw));
    const south = y + size * (dz * Math.cos(yaw) - dx * Math.sin(yaw));
    placeGeometry(geometry, [east, dy * size, south], [rx, yaw, rz], [sx * size, sy * size, sz * size]);
    bakePiece(this.parts, geometry, color, CREASE, glow);
  }

  addPlain(geometry: BufferGeometry, place: PiecePlace, color: number, glow = 0): void {
    // Made once and returned for every point, so the rule must not be followed by code that
    // changes the colour it gets.
    const plain = hexColor(color);
    this.addColored(
      geometry,
      place,
      () => plain,
      () => glow,
    );
  }

  /** A flat spot that faces up: an opening, a mouth, a lamp. */
  addSpot(
    radius: number,
    sides: number,
    height: number,
    color: number,
    glow: number,
    tilt: PiecePlace = {},
  ): void {
    // The circle is built facing +z and is turned to face up. Its height is applied before the
    // tilt, so a spot given the same tilt as the piece below it leans along with it.
    this.addPlain(
      new CircleGeometry(radius, sides).rotateX(-Math.PI / 2).translate(0, height, 0),
      tilt,
      color,
      glow,
    );
  }

  /**
   * An arrow function, because it is handed over as a bare callback and still needs `this`.
   */
  private readonly surfaceColor: ColorRule = (x, height, z, ny) => {
    const { lo, hi, top } = this.colors;
    const { brightness, size } = this.order;
    const flank = colorMix(lo, hi, 0.25 + 0.75 * vnoise3(0.07 * x, 0.05 * height, 0.07 * z));
    // Faces within about 45 degrees of straight up take 45% of the top colour. Brightness rises
    // from 0.7 at the floor to 1 at half the size: for size 60, height 15.5 gives 0.85.
    return colorMix(flank, top, ny > 0.7 ? 0.45 : 0).multiplyScalar(
      brightness * (0.7 + 0.3 * Math.min(1, height / (0.5 * size + 1))),
    );
  };

  /**
   * The base keeps 35% of the glow, and full strength begins at 0.8 of the size. For size 50,
   * height 20 gives 0.675.
   */
  private readonly surfaceGlow: GlowRule = (_x, height) =>
    (this.order.palette.emit ?? 0) * (0.35 + 0.65 * Math.min(1, height / (0.8 * this.order.size)));
}
