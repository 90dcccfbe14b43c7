// Element war: every zone gets a little of its element's clutter, and its sign on the two rounds of its floor.

import { Color, PlaneGeometry } from 'three';
import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { typeColor } from '../../../kit3d/element-colors';
import { colorMix, mergeAll } from '../../../kit3d/geometry';
import { RUNES } from '../../looks/runes';
import { laidFlat, markMaterial, markMesh } from '../../scenery/sprites';
import { paintedTexture } from '../../scenery/textures';
import { ZONE_COUNT } from '../props/obstacle-art';
import type { ModeDressing, PropYard } from './prop-yard';

const ZONES = {
  fire: { rune: RUNES.flame, clutter: ['clutter_embers'] },
  water: { rune: RUNES.drop, clutter: ['clutter_shells'] },
  storm: { rune: RUNES.bolt, clutter: ['clutter_crystal'] },
  nature: { rune: RUNES.leaf, clutter: ['clutter_flower_triple'] },
  ice: { rune: RUNES.crystal, clutter: ['clutter_frost'] },
};
const CLUTTER_EACH = 12;
/**
 * `rows` are shares of the arena's depth, `zoneShare` is a share of the zone's width, and `radius`
 * is half the side of the square, in the rune path's own units, that the picture shows.
 */
const RUNE = {
  rows: [0.3, 0.7],
  widest: 230,
  zoneShare: 0.55,
  pixels: 256,
  radius: 82,
  opacity: 0.55,
};

export const dressElementWar: ModeDressing = (yard) => {
  const { W, H, elemZones } = yard.site.state;
  // Zones are equal strips side by side along x, in the order of elemZones.
  const width = W / ZONE_COUNT;
  elemZones?.forEach((element, zone) => {
    // An element without a row borrows the rune and clutter of nature, but its colour is still
    // looked up under its own name.
    const { rune, clutter } = own(ZONES, element) ?? ZONES.nature;
    // Clutter keeps 40 from the strip's sides and 100 from the arena's ends. In strips 600 wide,
    // zone 1 scatters between x 640 and 1160 and has its runes at 900.
    const area = { x0: width * zone + 40, x1: width * (zone + 1) - 40, y0: 100, y1: H - 100 };
    yard.scatter({ names: clutter, count: CLUTTER_EACH, area });
    addRunes(yard, runeTexture(rune, new Color(typeColor(element))), width * (zone + 0.5), width);
  });
  return undefined;
};

function addRunes(
  { site, group }: PropYard,
  map: ReturnType<typeof paintedTexture>,
  x: number,
  zoneWidth: number,
): void {
  // A zone 400 wide gives runes of 220; at 500 the share would be 275, so the cap of 230 applies.
  const size = Math.min(RUNE.zoneShare * zoneWidth, RUNE.widest);
  // Both rounds are merged into one mesh, as they share the picture and the material.
  const discs = RUNE.rows.map((row) => laidFlat(new PlaneGeometry(size, size), x, row * site.state.H, 0.9));
  group.add(markMesh(mergeAll(discs), markMaterial({ map, opacity: RUNE.opacity }, 3)));
}

/** A groove with paint in it. */
function runeTexture(rune: string, colour: Color) {
  const texture = paintedTexture(RUNE.pixels, RUNE.pixels, (pen) => {
    const unit = RUNE.pixels / (2 * RUNE.radius);
    // Puts the origin in the middle and scales 164 path units to 256 pixels, about 1.56 each.
    // Whatever reaches beyond 82 units from the centre, stroke included, is cut off.
    pen.setTransform(unit, 0, 0, unit, RUNE.pixels / 2, RUNE.pixels / 2);
    const sign = new Path2D(rune);
    const groove = colorMix(colour, 0x000000, 0.85).getStyle();
    const paint = colorMix(colour, 0xffffff, 0.2).getStyle();
    setFields(pen, { lineJoin: 'round', lineWidth: 8, strokeStyle: groove, fillStyle: paint });
    // The stroke must come first: the paint then covers its inner half, and 4 of its 8 units
    // remain outside as the dark groove. The even-odd rule on the fill turns nested outlines into
    // holes.
    pen.stroke(sign);
    pen.fill(sign, 'evenodd');
  });
  texture.anisotropy = 4;
  return texture;
}
