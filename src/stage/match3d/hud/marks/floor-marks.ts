// Flat shapes on the arena floor, all in one draw call. The owner draws what it wants in every frame and commits.
// Shapes are cut out in the fragment shader, so their edges are smooth and their rims keep their width at any size.
import { Color, type ColorRepresentation, type Object3D, PlaneGeometry } from 'three';
import { SHADE_COVER } from '../../../kit3d/ground-shade';
import { disposeTree } from '../../../kit3d/models/resources';
import { glowMaterial, glowOutput, InstanceLayer } from '../../effects/instance-layer';

const SHAPE = { disc: 0, lane: 1, arrowhead: 2, seam: 3, shadow: 4, band: 5 } as const;
const FLOOR_HEIGHT = 1.6;
const ARROW_HALF_ANGLE = 0.45;
const NO_DASHES = 0;
/** How wide a rim is, unless its shape says otherwise. */
const RIM = 3;

interface MarkStyle {
  /** The opacity of a dark line around the shape, which keeps it readable on a bright floor. */
  ink?: number;
  /** Stripes that say "danger" without colour. */
  hatched?: boolean;
}

const PLAIN: MarkStyle = {};

export class FloorMarks {
  private readonly layer: InstanceLayer;
  private readonly colour = new Color();
  private style = PLAIN;
  private count = 0;
  private reach = 0;
  private breadth = 0;

  constructor(parent: Object3D, capacity: number, order = 3) {
    const material = glowMaterial(VERTEX_SHADER, FRAGMENT_SHADER);
    const attributes = ['aPlace', 'aSize', 'aPaint', 'aStyle'];
    this.layer = new InstanceLayer(new PlaneGeometry(2, 2), attributes, capacity, material, order);
    this.layer.mesh.name = 'floormarks';
    parent.add(this.layer.mesh);
  }

  /** Shapes shown since the last commit. */
  get shown(): number {
    return this.layer.count;
  }

  /** The colour and style of the shapes that follow. */
  pen(colour: ColorRepresentation, style = PLAIN): this {
    this.colour.set(colour);
    this.style = style;
    return this;
  }

  disc(x: number, y: number, radius: number, fill: number, rim = 0, rimWidth = RIM): this {
    return this.shape(SHAPE.disc, x, y, 0, radius, Math.PI).paint(fill, rim, rimWidth);
  }

  /** It thins out towards its edge. */
  shadow(x: number, y: number, radius: number, strength: number): this {
    return this.shape(SHAPE.shadow, x, y, 0, radius, Math.PI).paint(strength);
  }

  /** `radius` is the outer one. */
  ring(
    x: number,
    y: number,
    radius: number,
    width: number,
    opacity: number,
    dashes = NO_DASHES,
    turn = 0,
  ): this {
    return this.shape(SHAPE.disc, x, y, turn, radius, Math.PI).paint(0, opacity, width, dashes);
  }

  sector(
    x: number,
    y: number,
    angle: number,
    radius: number,
    halfAngle: number,
    fill: number,
    rim = 0,
  ): this {
    return this.shape(SHAPE.disc, x, y, angle, radius, halfAngle).paint(fill, rim);
  }

  /** A sector without an outline, which thins out towards its edges. */
  softSector(x: number, y: number, angle: number, radius: number, halfAngle: number, strength: number): this {
    return this.shape(SHAPE.shadow, x, y, angle, radius, halfAngle).paint(strength);
  }

  /** A rectangle from a point onwards. `dashEvery` is the length of one dash with its gap. */
  lane(
    x: number,
    y: number,
    angle: number,
    length: number,
    width: number,
    fill: number,
    rim = 0,
    dashEvery = NO_DASHES,
  ): this {
    const centreX = x + (Math.cos(angle) * length) / 2;
    const centreY = y + (Math.sin(angle) * length) / 2;
    return this.shape(SHAPE.lane, centreX, centreY, angle, length / 2, width / 2).paint(
      fill,
      rim,
      RIM,
      dashEvery,
    );
  }

  /** A lane that grows stronger towards its end, which alone has an outline: several from one point stay apart. */
  band(x: number, y: number, angle: number, length: number, width: number, fill: number, rim: number): this {
    const centreX = x + (Math.cos(angle) * length) / 2;
    const centreY = y + (Math.sin(angle) * length) / 2;
    return this.shape(SHAPE.band, centreX, centreY, angle, length / 2, width / 2).paint(fill, rim);
  }

  /** Its tip lies on the point. */
  arrowhead(x: number, y: number, angle: number, size: number, opacity: number): this {
    return this.shape(SHAPE.arrowhead, x, y, angle, size, ARROW_HALF_ANGLE).paint(opacity);
  }

  /** A line of light from the top of the arena to its bottom, fading to both sides. */
  seam(x: number, length: number, width: number, opacity: number): this {
    return this.shape(SHAPE.seam, x, length / 2, Math.PI / 2, length / 2, width / 2).paint(opacity);
  }

  commit(): void {
    this.layer.commit(this.count);
    this.count = 0;
  }

  dispose(): void {
    disposeTree(this.layer.mesh.removeFromParent());
  }

  /** `breadth` is a half width for straight shapes and a half angle for the others. */
  private shape(kind: number, x: number, y: number, angle: number, reach: number, breadth: number): this {
    if (this.count < this.layer.capacity) this.layer.put(this.count, 0, x, y, angle, kind);
    this.reach = reach;
    this.breadth = breadth;
    return this;
  }

  /** Finishes the shape. */
  private paint(fill: number, rim = 0, rimWidth = RIM, dashes = NO_DASHES): this {
    const { layer, colour, style, count } = this;
    if (count >= layer.capacity) return this;
    layer.put(count, 1, this.reach, this.breadth, rimWidth, dashes);
    layer.put(count, 2, colour.r, colour.g, colour.b, fill);
    layer.put(count, 3, rim, style.ink ?? 0, style.hatched ? 1 : 0, 0);
    this.count++;
    return this;
  }
}

const SHARED = /* glsl */ `
  varying vec2 vAt;
  flat varying vec4 vSize, vPaint, vStyle;
  const float INK_WIDTH = 1.8;
  const int DISC = ${SHAPE.disc}, LANE = ${SHAPE.lane}, ARROWHEAD = ${SHAPE.arrowhead}, SEAM = ${SHAPE.seam}, SHADOW = ${SHAPE.shadow}, BAND = ${SHAPE.band};`;

const VERTEX_SHADER = /* glsl */ `${SHARED}
  attribute vec4 aPlace, aSize, aPaint, aStyle;
  void main() {
    int shape = int(aPlace.w);
    vec2 extent = shape == LANE || shape == SEAM || shape == BAND ? aSize.xy : aSize.xx;
    vAt = position.xy * (extent + 2.0 * INK_WIDTH);
    vSize = aSize;
    vPaint = aPaint;
    vStyle = vec4(aStyle.xyz, aPlace.w);
    vec2 ahead = vec2(cos(aPlace.z), sin(aPlace.z));
    vec2 ground = aPlace.xy + ahead * vAt.x + vec2(-ahead.y, ahead.x) * vAt.y;
    gl_Position = projectionMatrix * viewMatrix * vec4(ground.x, ${FLOOR_HEIGHT.toFixed(1)}, ground.y, 1.0);
  }`;

const FRAGMENT_SHADER = /* glsl */ `${SHARED}${SHADE_COVER}
  // Distances are negative inside.
  float wedge(vec2 at, float halfAngle) { return abs(at.y) * cos(halfAngle) - at.x * sin(halfAngle); }
  float dashes(float along, float period) { return (abs(fract(along / period) - 0.3125) - 0.3125) * period; }
  // Of a band: how far its end is rounded, and how faint it begins.
  const float ROUNDED = 12.0, BEGINS = 0.3;
  void main() {
    int shape = int(vStyle.w);
    float reach = vSize.x, breadth = vSize.y, dashing = vSize.w;
    float edge = max(abs(vAt.x) - reach, abs(vAt.y) - breadth);
    float gaps = -1e4;
    if (shape == DISC || shape == SHADOW) {
      edge = length(vAt) - reach;
      if (breadth < 3.1) edge = max(edge, wedge(vAt, breadth));
      if (dashing > 0.0) gaps = dashes(atan(vAt.y, vAt.x) * reach, 6.2832 * reach / dashing);
    } else if (shape == ARROWHEAD) {
      edge = max(wedge(-vAt, breadth), -vAt.x - reach * cos(breadth));
    } else if (dashing > 0.0) {
      gaps = dashes(vAt.x + reach, dashing);
    }
    float atEnd = 1.0;
    if (shape == BAND) {
      float corner = min(ROUNDED, breadth);
      vec2 beyond = vec2(vAt.x - reach, abs(vAt.y) - breadth) + corner;
      if (vAt.x > 0.0) edge = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - corner;
      atEnd = smoothstep(-2.5 * breadth, -0.5 * breadth, vAt.x - reach);
    }
    float pixel = max(0.7 * length(fwidth(vAt)), 1e-3);
    float rimEdge = max(max(edge, -edge - vSize.z), gaps);
    edge = max(edge, gaps);
    float fill = vPaint.a * clamp(0.5 - edge / pixel, 0.0, 1.0);
    if (shape == BAND) fill *= mix(BEGINS, 1.0, smoothstep(-reach, 0.6 * reach, vAt.x));
    if (shape == SEAM) fill *= 1.0 - min(1.0, abs(vAt.y) / breadth);
    if (shape == SHADOW) fill *= smoothstep(0.0, min(0.6, 0.5 * breadth) * reach, -edge);
    if (shape == SHADOW && breadth > 3.1) fill = shadeCover(fill);
    if (vStyle.z > 0.0) fill *= 0.4 + 1.2 * step(0.5, fract((vAt.x + vAt.y) / 26.0));
    float paint = min(1.0, max(fill, atEnd * vStyle.x * clamp(0.5 - rimEdge / pixel, 0.0, 1.0)));
    float inked = vStyle.x > 0.0 ? atEnd * vStyle.x * clamp(0.5 + (INK_WIDTH - rimEdge) / pixel, 0.0, 1.0) : vPaint.a * clamp(0.5 + (INK_WIDTH - edge) / pixel, 0.0, 1.0);
    float cover = paint + (1.0 - paint) * inked * vStyle.y;
    if (cover < 0.004) discard;
    ${glowOutput('vPaint.rgb', 'paint', 'cover')}
  }`;
