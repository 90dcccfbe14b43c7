// Snow on a wall that has frozen to a crust: it breaks off in straight pieces, and a second layer lies on the first. Each
// piece has one flat tone for the way it faces, so the edge stays crisp at any distance.
import { type Color, ShapeUtils, Vector2, Vector3 } from 'three';
import { lerp, smoothstep } from '../../../../game/core/numbers';
import {
  centroid,
  colorMix,
  distanceBetween,
  type GroundPoint,
  type Outline,
  perimeterOf,
  pointBetween,
  polyArea,
  shaded,
  signedDistance,
  type Tone,
  vnoise3,
} from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { bevelCorners, inset, outward } from '../../scenery/stonework/slab-outlines';
import type { Slab } from '../../scenery/stonework/slabs';
import { layPatch, SIDE_LIGHT, SNOW, SNOW_TONES } from '../../scenery/stonework/snow-cap';
import { nestedLines, snowLine } from '../../scenery/stonework/snow-line';
import type { Workbench } from '../../scenery/stonework/workbench';

const { light: LIGHT, shade: SHADE } = SNOW_TONES;

/** How the lower layer lies: here it hangs over the stone a little, there it leaves a ledge bare. On a narrow wall all of it is
 * smaller. */
const BLANKET = {
  thickness: 15,
  sunk: 3,
  overhang: 4,
  hang: 16,
  ledge: 18,
  /** From which girth on a wall has a ledge, and from which on a whole one. */
  ledgeGirths: [30, 110],
  wave: 84,
  /** The girth from which on the snow is as thick as it gets. */
  wholeGirth: 72,
  leastFit: 0.2,
  stoneRim: 14,
  tone: colorMix(SNOW, SHADE, 0.3),
} as const;
/** In one place it has slid off. */
const SLIDE = { leastGirth: 85, reach: 26, radius: [34, 60] } as const;
/** From a block that is to show its stone, it has slid farther. */
const BARED = { reach: 40, radius: [26, 68] } as const;
/** The upper layer keeps back from the edge, most of all away from the sun. */
const DRIFT = { thickness: 8, back: [2, 9], shaded: 12, wave: 70, leastGirth: 72, shadow: 7 } as const;

/** A piece is so many points of the snow line long, but no loop has fewer than the "least" or cuts off a bend by more than the
 * "bow". It stands so far ("bite") behind the line. */
const PIECE = {
  points: [2, 5],
  largePoints: [4, 7],
  /** From so many points on a line breaks into large pieces, as it does at the coarser level of detail. */
  long: 150,
  least: 7,
  bow: 3.5,
  bite: [0, 11],
  jog: 0.3,
  drop: 5,
} as const;
/** The bevelled upper edge of a piece begins behind its foot, and is broad only in the sun. */
const LIP = { from: 2.5, shaded: 5, sunlit: 9 } as const;
const DEEPEST = PIECE.bite[1] + LIP.sunlit;

/** From which share of the light on a piece has these tones. */
const SIDES = [
  { from: 0.3, side: colorMix(LIGHT, SNOW, 0.3), lip: colorMix(LIGHT, SNOW, 0) },
  { from: -0.3, side: colorMix(SNOW, SHADE, 0.75), lip: colorMix(LIGHT, SNOW, 0.5) },
  { from: -0.75, side: shaded(SHADE, 0.9), lip: colorMix(SNOW, SHADE, 0.1) },
  { from: -2, side: shaded(SHADE, 0.78), lip: colorMix(SNOW, SHADE, 0.2) },
] as const;
/** How far the normals of its side lean outward, in the light and away from it. */
const LEAN = [0.35, 0.9] as const;

const ICICLE = { every: 19, odds: 0.7, half: 4.2, length: [14, 30], tones: [0xeaf6ff, 0x9cc4ee] } as const;

interface Layer {
  top: number;
  /** The height of its foot. */
  footAt: (point: GroundPoint) => number;
  /** Where its foot is lower, icicles have room. */
  hangsBelow?: number;
  /** Against the pieces of a wide wall. */
  scale: number;
  tone: Tone;
}

interface Lying {
  /** Against the snow on a wide wall. */
  depth?: number;
  /** Round this place the stone is bare, and a single layer lies on the rest. */
  bareAt?: GroundPoint;
}

/** Nothing where there is no room for snow. */
export function layCrust(
  bench: Workbench,
  outline: Outline,
  top: number,
  { depth = 1, bareAt }: Lying = {},
): Slab | undefined {
  const { thickness, sunk, overhang, hang, ledge, wave, ledgeGirths, wholeGirth, leastFit, stoneRim, tone } =
    BLANKET;
  const girth = (2 * polyArea(outline)) / perimeterOf(outline);
  const fit = Math.min(depth, girth / wholeGirth);
  if (fit < leastFit) return undefined;
  const bared = ledge * smoothstep(...ledgeGirths, girth);
  const { reach, radius } = bareAt ? BARED : SLIDE;
  const slide = bareAt ?? (girth > SLIDE.leastGirth ? bench.pick(outline) : undefined);
  const isSingle = bareAt !== undefined || girth < DRIFT.leastGirth;
  const depthAt = (point: GroundPoint) => {
    const bare = smoothstep(0.34, 0.54, vnoise3(point.x / wave, point.y / wave, 7));
    const gone = slide ? smoothstep(radius[1], radius[0], distanceBetween(point, slide)) : 0;
    return fit * (overhang + bared * bare + reach * gone);
  };
  const over = fit * overhang;
  const line = snowLine(
    inset(bevelCorners(outline, -over), -over),
    fit * (overhang + ledge + reach),
    depthAt,
  );
  const footAt = ({ x, y }: GroundPoint) =>
    top - fit * lerp(hang, sunk, smoothstep(0, stoneRim, signedDistance(x, y, outline)));
  const lower = layLayer(bench, line, {
    top: top + fit * thickness,
    footAt,
    hangsBelow: top - 0.55 * fit * hang,
    scale: Math.min(1, fit),
    tone: isSingle ? SNOW : tone,
  });
  return isSingle ? lower : layDrift(bench, lower);
}

function layDrift(bench: Workbench, { flat, top }: Slab): Slab {
  const { thickness, back, wave, shadow } = DRIFT;
  const depthAt = ({ x, y }: GroundPoint) => {
    const inward = signedDistance(x + 12 * SIDE_LIGHT.x, y + 12 * SIDE_LIGHT.y, flat);
    const away = smoothstep(0, 10, inward - signedDistance(x, y, flat));
    return lerp(...back, vnoise3(x / wave, y / wave, 21)) + DRIFT.shaded * away;
  };
  const line = snowLine(flat, back[1] + DRIFT.shaded, depthAt);
  const shade = line.map(({ x, y }) => ({ x: x + shadow, y: y + shadow }));
  layPatch(bench, shade, top + 0.4, colorMix(SNOW, SHADE, 0.7));
  return layLayer(bench, line, { top: top + thickness, footAt: () => top, scale: 0.6, tone: SNOW });
}

/** A place on the edge: how far along the line, and how far behind it. */
interface Break {
  at: number;
  bite: number;
}

/** The ends of each piece. Between two pieces the edge jogs in or out. */
function breaksOf(bench: Workbench, line: Outline): Break[] {
  const { points, largePoints, long, least, bite, jog } = PIECE;
  const [shortest, longest] = bench.lite || line.length > long ? largePoints : points;
  const breaks: Break[] = [];
  for (let at = 0; at < line.length; ) {
    let end = at + Math.round(bench.between(shortest, Math.min(longest, line.length / least)));
    if (end > line.length - shortest) end = line.length;
    while (end > at + 1 && bends(line, at, end)) end--;
    const behind = bench.between(...bite);
    breaks.push({ at: at + jog, bite: behind });
    if (!bench.lite) breaks.push({ at: end - jog, bite: behind });
    at = end;
  }
  return breaks;
}

/** Whether a straight piece would cut off too much of a bend, or stand out too far over a hollow. */
function bends(line: Outline, from: number, to: number): boolean {
  const [start, end] = [line[from], line[to % line.length]];
  const out = outward(start, end);
  return line
    .slice(from + 1, to)
    .some(({ x, y }) => Math.abs((x - start.x) * out.x + (y - start.y) * out.y) > PIECE.bow);
}

function layLayer(bench: Workbench, line: Outline, layer: Layer): Slab {
  const { top, tone } = layer;
  const profiles = profilesOf(bench, line, layer.scale);
  const sheet = new Sheet();
  for (const [index, profile] of profiles.entries())
    layPiece(bench, sheet, [profile, profiles[(index + 1) % profiles.length]], layer);
  const flat = profiles.map(({ crest }) => crest);
  const corners = flat.map((point) => cornerAt(point, top, colorMix(tone, tone, 0), UP));
  const plan = flat.map(({ x, y }) => new Vector2(x, y));
  for (const triangle of ShapeUtils.triangulateShape(plan, []))
    sheet.face(...triangle.reverse().map((corner) => corners[corner]));
  bench.parts.push(sheet.part());
  const centre = centroid(flat);
  return { flat, top, centre, room: signedDistance(centre.x, centre.y, flat) };
}

/** A cut through the edge, from outside inward. */
interface Profile {
  foot: GroundPoint;
  brow: GroundPoint;
  crest: GroundPoint;
}

function profilesOf(bench: Workbench, line: Outline, scale: number): Profile[] {
  const [edge, deepest] = nestedLines(line, [0, DEEPEST * scale]);
  const along = (loop: Outline, at: number) =>
    pointBetween(loop[Math.floor(at) % loop.length], loop[(Math.floor(at) + 1) % loop.length], at % 1);
  return breaksOf(bench, edge).map(({ at, bite }) => {
    const [outer, inner] = [along(edge, at), along(deepest, at)];
    const sun = lightOn(outward(along(edge, at + edge.length - 1), along(edge, at + 1)));
    const lip = lerp(LIP.shaded, LIP.sunlit, smoothstep(-0.2, 0.6, sun));
    const behind = (depth: number) => pointBetween(outer, inner, (bite + depth) / DEEPEST);
    return { foot: behind(0), brow: behind(LIP.from), crest: behind(lip) };
  });
}

/** The side of the edge between two profiles, and the bevel over it. */
function layPiece(
  bench: Workbench,
  sheet: Sheet,
  [from, to]: readonly [Profile, Profile],
  { top, footAt, hangsBelow, scale }: Layer,
): void {
  const shoulder = top - PIECE.drop * scale;
  const out = outward(from.foot, to.foot);
  const sun = lightOn(out);
  const { side, lip } = SIDES.find((tones) => sun >= tones.from) ?? SIDES[0];
  const lean = lerp(...LEAN, smoothstep(0.3, -0.3, sun));
  const normal = new Vector3(lean * out.x, 1, lean * out.y).normalize();
  sheet.face(
    cornerAt(from.brow, shoulder, side, normal),
    cornerAt(to.brow, shoulder, side, normal),
    cornerAt(to.foot, footAt(to.foot), side, normal),
    cornerAt(from.foot, footAt(from.foot), side, normal),
  );
  sheet.face(
    cornerAt(from.crest, top, lip, UP),
    cornerAt(to.crest, top, lip, UP),
    cornerAt(to.brow, shoulder, lip, UP),
    cornerAt(from.brow, shoulder, lip, UP),
  );
  if (hangsBelow && !bench.lite) hangIcicles(bench, sheet, [from.foot, to.foot], { footAt, hangsBelow });
}

function cornerAt({ x, y }: GroundPoint, height: number, color: Color, normal: Vector3): Corner {
  return { at: new Vector3(x, height, y), normal, color };
}

/** From the edge of a piece that hangs over the stone, where one looks at it. */
function hangIcicles(
  bench: Workbench,
  sheet: Sheet,
  [from, to]: readonly [GroundPoint, GroundPoint],
  { footAt, hangsBelow }: Required<Pick<Layer, 'footAt' | 'hangsBelow'>>,
): void {
  const out = outward(from, to);
  const length = distanceBetween(from, to);
  if (out.y < 0.4) return;
  const { every, odds, half, tones } = ICICLE;
  const [lit, dark] = tones.map((tone) => colorMix(tone, tone, 0));
  for (let at = every / 2; at < length; at += every) {
    const root = pointBetween(from, to, at / length);
    if (footAt(root) > hangsBelow || !bench.chance(odds)) continue;
    const base = footAt(root) + 2;
    const point = (aside: number, ahead: number, height: number) => {
      const { x, y } = pointBetween(from, to, (at + aside) / length);
      return new Vector3(x + ahead * out.x, height, y + ahead * out.y);
    };
    const tip = point(0, half, base - bench.between(...ICICLE.length));
    const nose = point(0, half, base);
    const normal = new Vector3(out.x, 1, out.y).normalize();
    const face = (color: Color, ...corners: Vector3[]) =>
      sheet.face(...corners.map((corner) => ({ at: corner, normal, color })));
    face(dark, point(-half, 0, base), nose, tip);
    face(lit, nose, point(half, 0, base), tip);
  }
}

function lightOn({ x, y }: GroundPoint): number {
  return x * SIDE_LIGHT.x + y * SIDE_LIGHT.y;
}
