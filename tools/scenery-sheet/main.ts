// All kinds of scenery side by side, or what grows on one island (`island=earth`), by the sanctuary's fixed camera.
// `kinds=oak,palm` shows only those, `theme=frost` all in one theme, `scale=3` larger, and `hour=22` by night. `whole` takes an island without obstacles, its buildings left out.
import { Vector3 } from 'three';
import { urlSwitch } from '../../src/base/platform/address';
import { isOwnKey } from '../../src/game/core/own';
import { keysOf } from '../../src/game/core/records';
import { ISLAND_IDS } from '../../src/game/meta/sanctuary/islands';
import {
  SCENERY_KINDS,
  type SceneryKind,
  sceneryEntry,
} from '../../src/stage/viewers/sanctuary/scenery/catalogue';
import { BIOME_MIX } from '../../src/stage/viewers/sanctuary/scenery/dressing-tables';
import { SceneryLayer } from '../../src/stage/viewers/sanctuary/scenery/scenery-layer';
import { sceneryShadowTexture } from '../../src/stage/viewers/sanctuary/scenery/shadow-texture';
import { ISLAND_BIOME, THEME_COLOURS, type Theme } from '../../src/stage/viewers/sanctuary/scenery/themes';
import { DEPTH_SCALE } from '../../src/stage/viewers/sanctuary/shared';
import { showIsland } from './island';
import { lawn, openStage } from './stage';

/** Where kinds grow that no mix holds. */
const HOMES: Partial<Record<SceneryKind, Theme>> = {
  volcano: 'ember',
  lavaRiver: 'ember',
  glacier: 'frost',
  frozenPond: 'frost',
  igloo: 'frost',
  obelisk: 'void',
  whirlpool: 'reef',
  shipwreck: 'reef',
  rootArch: 'jungle',
  ancientStump: 'jungle',
};
const LAWNS: Record<Theme, number> = {
  meadow: 0x6fae3f,
  jungle: 0x4f9a3a,
  reef: 0xd8cf96,
  ember: 0x5c4238,
  storm: 0x8a9a5a,
  void: 0x574a80,
  frost: 0xd6e6f2,
  bramble: 0x574a80,
};
/**
 * In map pixels, before `scale`.
 */
const CELL = { width: 150, depth: 170, piece: 44 };

/**
 * An island that is not known leads to the sheet of kinds, as does none at all.
 */
const island = ISLAND_IDS.find((id) => id === urlSwitch('island'));
if (island)
  showIsland(
    island,
    LAWNS[ISLAND_BIOME[island]],
    Number(urlSwitch('scale') ?? 0.6),
    urlSwitch('whole') !== null,
  );
else showKinds();

function showKinds(): void {
  const wanted = urlSwitch('kinds')?.split(',');
  // Goes through the catalogue and not through the address: the order is the catalogue's, and a
  // name it lacks is dropped without a word.
  const kinds = SCENERY_KINDS.filter((kind) => !wanted || wanted.includes(kind));
  // Kinds asked for by name show each of their variants; the full sheet shows one piece per kind.
  const cells = kinds.flatMap((kind) =>
    Array.from({ length: wanted ? sceneryEntry(kind).variants : 1 }, (_, variant) => ({ kind, variant })),
  );
  const scale = Number(urlSwitch('scale') ?? 1);
  // A window 1200 wide at scale 2 holds 1200 / 150 / 2 = 4 columns. At least one has to remain,
  // since the places below are reckoned by dividing by it.
  const columns = Math.max(1, Math.floor(innerWidth / CELL.width / scale));
  const rows = Math.ceil(cells.length / columns);
  // The middle of the whole sheet, moved 45 map pixels up: 4 columns and 3 rows give `cx` 300 and
  // `cy` 255 - 45 = 210.
  const place = { cx: (columns * CELL.width) / 2, cy: (rows * CELL.depth) / 2 - 45, s: scale };
  const { stage, render } = openStage(place);
  const detail = urlSwitch('low') === null ? 1 : 2;
  const layer = new SceneryLayer({ ...stage.uniforms, detail, sway: false });
  cells.forEach(({ kind, variant }, index) => {
    const theme = themeOf(kind);
    // The half puts a piece in the middle of its cell: index 5 in 4 columns is the second cell of
    // the second row, at x 225 and y 255.
    const x = ((index % columns) + 0.5) * CELL.width;
    const y = (Math.floor(index / columns) + 0.5) * CELL.depth;
    // The variant's number serves as the seed, which is what sets the pieces of one kind apart.
    layer.addPiece({ kind, theme, seed: variant, x, y, size: CELL.piece, yaw: 0 });
    stage.world.add(lawn(x, y - 20, CELL.width, CELL.depth, LAWNS[theme]));
    // Projecting needs the camera that `openStage` has aimed. It gives -1 to 1 across the picture,
    // so an x of 0 becomes 50%; y is turned round because the page counts downwards.
    const label = new Vector3(x, 0, (y + 38) * DEPTH_SCALE).project(stage.camera);
    const text = document.createElement('span');
    text.textContent = `${kind} ${theme}`;
    text.style.left = `${(label.x + 1) * 50}%`;
    text.style.top = `${(1 - label.y) * 50}%`;
    document.body.append(text);
  });
  // Only after the loop, when all pieces are in the layer.
  layer.commit(sceneryShadowTexture());
  stage.world.add(layer.root);
  render();
  document.body.dataset.done = '';
}

/**
 * The address goes first, then `HOMES`, then the first mix that holds the kind, and meadow for the
 * rest. A theme that is not known counts as not asked for.
 */
function themeOf(kind: SceneryKind): Theme {
  const asked = urlSwitch('theme');
  if (isOwnKey(THEME_COLOURS, asked)) return asked;
  const home = keysOf(BIOME_MIX).find((theme) => BIOME_MIX[theme].some(([other]) => other === kind));
  return HOMES[kind] ?? home ?? 'meadow';
}
