// The parts of a shot that are filled with a gradient, painted once and stamped from then on.
// Their lengths are in units of the shot's radius.
import { setFields } from '../../../game/core/records';
import { type Pen, type Stops, spriteCache, stamp, withStops } from '../canvas';
import { arc, disc, NUGGET, oval, polygon, ROCK, type Trace } from './outlines';

/**
 * A gradient-painted form and its light. The extent has to cover the form and half the width of
 * its line, since the stamped picture ends there: solarorbit strokes an arc of radius 0.9 with a
 * width of 0.62 and so reaches 0.9 + 0.31 = 1.21, within its 1.26.
 */
interface Layer {
  /** How far it reaches from its middle. */
  extent: number;
  form: Trace;
  light: (pen: Pen) => CanvasGradient;
  stops: Stops;
  /** The form is a line of this width. */
  line?: number;
}

/** A layer has so many pixels for one of its drawn size, to stay sharp while it turns. */
const OVERSAMPLING = 2.5;
/**
 * Has to stay ascending, since the first side that is large enough is taken. Having few sides lets
 * nearby radii share a picture: embers wants 5.25 pixels for each one of radius, so radii 7 and 12
 * (36.75 and 63) both get 64.
 */
const SIDES = [32, 64, 128, 256, 512];

/**
 * Calls outwards, across and stops while the module loads, which works only because they are
 * hoisted function declarations; as const arrows further down they would throw here. Checking with
 * satisfies keeps the names literal for LayerName.
 */
const LAYERS = {
  stomp: {
    extent: 0.97,
    form: polygon(0, 0.9, -0.6, -0.65, 0.6, -0.65),
    light: outwards(0.08, 0.9, 0, -0.1),
    stops: stops('#fff3c0', [0.5, '#ff8c00'], '#8b0000'),
  },
  rift: {
    extent: 1.55,
    form: disc(1.5),
    light: outwards(0, 1.5),
    stops: stops('#7c3aed', [0.5, '#1e0840'], 'rgba(0,0,0,0)'),
  },
  embers: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0, 1.3),
    stops: stops('#fff8c0', [0.5, '#ff8c00'], 'rgba(255,60,0,0)'),
  },
  blaze: {
    extent: 1.55,
    form: disc(1.5),
    light: outwards(0, 1.6),
    stops: stops('#fff8c0', [0.4, '#ff6a00'], 'rgba(200,30,0,0)'),
  },
  torrent: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0, 1.2),
    stops: stops('#e0f4ff', 'rgba(14,165,233,0)'),
  },
  phantom: {
    extent: 2.05,
    form: oval(0.6, 2),
    light: outwards(0, 1.4),
    stops: stops('rgba(255,255,255,.9)', [0.4, 'rgba(192,132,252,.7)'], 'rgba(76,29,149,0)'),
  },
  solarorbit: {
    extent: 1.26,
    form: arc(0.9, -1.15, 1.15),
    line: 0.62,
    light: across(-1, 0, 1, 0),
    stops: stops('#fff7cc', [0.55, '#ffcf5c'], '#ff8c1a'),
  },
  voidcore: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0, 1),
    stops: stops('#1e1b4b', 'rgba(76,29,149,0)'),
  },
  icebolt: {
    extent: 1.15,
    form: disc(1.1),
    light: outwards(0, 1.3),
    stops: stops('#e0f4ff', [0.5, '#7dd3fc'], 'rgba(125,211,252,0)'),
  },
  magma: {
    extent: 1.15,
    form: disc(1.1),
    light: outwards(0.1, 1.3, -0.3, -0.3),
    stops: stops('#fff3c0', [0.35, '#ff6a00'], [0.7, '#b91c1c'], 'rgba(120,0,0,0)'),
  },
  lunge: {
    extent: 1.55,
    form: oval(0.6, 1.5),
    light: outwards(0, 1.3, 0, -0.3),
    stops: stops('#e0f9ff', [0.5, '#38bdf8'], 'rgba(14,165,233,0)'),
  },
  bounce: {
    extent: 0.95,
    form: disc(0.9),
    light: outwards(0, 1.1),
    stops: stops('#fffde0', [0.55, '#a3e635'], 'rgba(163,230,53,0)'),
  },
  puffLobe: {
    extent: 1.3,
    form: disc(0.85, 0.4),
    light: outwards(0, 1.4),
    stops: stops('rgba(255,220,150,.75)', [0.55, 'rgba(255,140,40,.5)'], 'rgba(255,90,0,0)'),
  },
  ink: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0, 1.2, -0.2, -0.2),
    stops: stops('rgba(80,60,110,.85)', [0.6, 'rgba(30,20,50,.8)'], 'rgba(10,5,20,.3)'),
  },
  twin: {
    extent: 1.15,
    form: oval(0.5, 1.1),
    light: outwards(0, 1.2),
    stops: stops('#fff8ec', [0.5, '#ffb86b'], 'rgba(255,140,40,0)'),
  },
  burst: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0, 1.1, -0.2, -0.2),
    stops: stops('#fff3c0', [0.4, '#ff5a1f'], [0.75, '#8b1a00'], 'rgba(80,10,0,0)'),
  },
  heavy: { extent: 1.58, form: ROCK, light: across(-1, -1, 1, 1), stops: stops('#9a7a52', '#4a3520') },
  meteor: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0.08, 1.2),
    stops: stops('#fff8c0', [0.5, '#fbbf24'], '#ff4500'),
  },
  fireball: {
    extent: 1.1,
    form: disc(1.05),
    light: outwards(0.08, 1.15),
    stops: stops('#fff3c0', [0.5, '#ffb020'], '#ff531a'),
  },
  stormball: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0.08, 1.2),
    stops: stops('#fffde0', [0.6, '#caa8ff'], '#7c4dff'),
  },
  leafball: {
    extent: 1.05,
    form: disc(1),
    light: outwards(0.08, 1.1),
    stops: stops('#d8ffcf', '#37a64a'),
  },
  nugget: { extent: 1.22, form: NUGGET, light: across(-1, -1, 1, 1), stops: stops('#dba869', '#8a5a2c') },
  /** Under a foe's shot. */
  hostile: {
    extent: 1.4,
    form: disc(1.35),
    light: outwards(0, 1.35),
    stops: stops('rgba(40,6,6,.38)', 'rgba(40,6,6,0)'),
  },
} satisfies Record<string, Layer>;

export type LayerName = keyof typeof LAYERS;

const sprite = spriteCache();

/**
 * Stamps a layer around the pen's origin, where one unit is `radius` canvas pixels long. A `swell` other
 * than 1 draws the form so much larger under the same light.
 */
export function stampLayer(pen: Pen, name: LayerName, radius: number, swell = 1): void {
  const layer: Layer = LAYERS[name];
  // The radius chooses only the resolution; the size on the canvas comes from the scale already on
  // the pen. For fireball at radius 12 this is 2 * 2.5 * 1.1 * 12 = 66, so the side is 128. Beyond
  // 512 the largest side has to do.
  const wanted = 2 * OVERSAMPLING * layer.extent * radius;
  const side = SIDES.find((offered) => offered >= wanted) ?? SIDES[SIDES.length - 1];
  // The key holds whatever changes the pixels, so each new swell or side gets a picture of its
  // own.
  const picture = sprite(`${name}|${swell}|${side}`, side, (layerPen) => {
    // Puts the origin in the middle and fits the extent to half the side, so that stamping with
    // the same extent brings the form back to its true size.
    layerPen.translate(side / 2, side / 2);
    layerPen.scale(side / 2 / layer.extent, side / 2 / layer.extent);
    paintLayer(layerPen, layer, swell);
  });
  if (picture) stamp(pen, picture, 0, 0, layer.extent);
  else paintLayer(pen, layer, swell);
}

function paintLayer(pen: Pen, { form, light, stops, line }: Layer, swell: number): void {
  const paint = withStops(light(pen), stops);
  // The swell applies only while the path is traced. A canvas keeps its path through restore, so
  // the fill or stroke below works at the unswelled scale: the gradient and the line width stay as
  // they are while the form grows.
  pen.save();
  pen.scale(swell, swell);
  form(pen);
  pen.restore();
  if (line === undefined) {
    pen.fillStyle = paint;
    pen.fill();
    return;
  }
  pen.save();
  setFields(pen, { strokeStyle: paint, lineWidth: line, lineCap: 'round' });
  pen.stroke();
  pen.restore();
}

/**
 * Runs from a circle of radius inner at x, y to one of radius outer around the middle, so x and y
 * shift only where the light starts. Beyond outer the last colour goes on: phantom's oval reaches
 * 2, but is transparent from 1.4.
 */
function outwards(inner: number, outer: number, x = 0, y = 0) {
  return (pen: Pen) => pen.createRadialGradient(x, y, inner, 0, 0, outer);
}

function across(...ends: [x: number, y: number, toX: number, toY: number]) {
  return (pen: Pen) => pen.createLinearGradient(...ends);
}

/** The first colour starts it and the last one ends it. */
function stops(...colours: (string | readonly [offset: number, colour: string])[]): Stops {
  // A plain colour goes to 0 when it is first and to 1 otherwise, so those in between need their
  // own offset: '#fff3c0', [0.5, '#ff8c00'], '#8b0000' land at 0, 0.5 and 1.
  return colours.map((colour, index) =>
    typeof colour === 'string' ? [index === 0 ? 0 : 1, colour] : colour,
  );
}
