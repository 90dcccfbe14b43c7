// Photographs the sanctuary's decorations and obstacles from their 3D pieces, so that its flat map shows the same.
import { keysOf } from '../../src/game/core/records';
import { DECOR_WIDTHS, type DecorKind } from '../../src/game/meta/sanctuary/catalogue';
import { OBSTACLE_KINDS } from '../../src/game/meta/sanctuary/island-obstacles';
import type { SceneryKind } from '../../src/stage/viewers/sanctuary/scenery/catalogue';
import { landmarkFor, pieceKind } from '../../src/stage/viewers/sanctuary/scenery/landmarks';
import type { Theme } from '../../src/stage/viewers/sanctuary/scenery/themes';
import { openDevPage } from '../../tools/dev-page';
import { showProgress, writePublic } from '../kit/output';
import { polish } from '../kit/polish';
import { cutOut, mapPicture } from './framing';

/**
 * What to photograph and what to do with the result. Kind, theme and zoom are plain values that
 * travel into the browser page, while `finish` stays on this side, as a function can't be passed
 * along.
 */
interface Picture {
  path: string;
  kind: SceneryKind;
  theme: Theme;
  zoom: number;
  finish(photograph: Buffer): Promise<Buffer>;
}

const FOLDER = 'assets/sanctuary';
/** Longest sides: for sheets and tiles, and for the flat map. */
const DECOR_PIXELS = { sheet: 288, map: 224 };
/** Of an obstacle's picture, by its radius on the map. */
const OBSTACLE_PIXELS = { least: 224, perRadius: 3.1 };
/** Decorations that are pieces of another name. */
const DECOR_KINDS = { sapling: 'oak', boulder: 'rock' } as const;

/**
 * Kinds not listed count as 1. A zoom doesn't enlarge the written picture, because cutOut fits the
 * piece to a fixed longest side; it only gives that step more pixels to work from.
 */
const ZOOM: Partial<Record<DecorKind, number>> = {
  totem: 3,
  lantern: 2,
  signpost: 1.8,
  boulder: 1.6,
  bush: 1.5,
};

export async function make(words: string[] = []): Promise<void> {
  // Words are matched against the whole path, so "obst-" picks the obstacles and "3d/" the sheet
  // pictures of decorations. Without words everything is made.
  const pictures = [...keysOf(DECOR_WIDTHS).flatMap(decorPictures), ...obstaclePictures()].filter(
    ({ path }) => words.length === 0 || words.some((word) => path.includes(word)),
  );
  const { page, close } = await openDevPage('/forge/sanctuary-scenery/studio.html', {
    width: 300,
    height: 300,
  });
  try {
    // The page's module sets this function when it runs, which may be after the page has opened.
    await page.waitForFunction(() => 'photographPiece' in globalThis);
    for (const [index, { path, kind, theme, zoom, finish }] of pictures.entries()) {
      const address = await page.evaluate(([what, where, size]) => photographPiece(what, where, size), [
        ...([kind, theme, zoom] as const),
      ] as const);
      // The part after the comma is the PNG in base64. Pictures are made one after another, as
      // they share the page's canvas, and those written before a failure remain.
      writePublic(path, await finish(await polish(Buffer.from(address.split(',')[1], 'base64'))));
      showProgress('sanctuary scenery', index + 1, pictures.length);
    }
  } finally {
    await close();
  }
}

/**
 * Both pictures show the same piece with the same zoom and differ only in path and size.
 */
function decorPictures(name: DecorKind): Picture[] {
  const kind: SceneryKind = name === 'sapling' || name === 'boulder' ? DECOR_KINDS[name] : name;
  const piece = { kind, theme: 'meadow' as const, zoom: ZOOM[name] ?? 1 };
  return [
    {
      ...{ path: `${FOLDER}/3d/decor-${name}.webp`, ...piece },
      finish: (photograph) => cutOut(photograph, DECOR_PIXELS.sheet),
    },
    {
      ...{ path: `${FOLDER}/${name}.webp`, ...piece },
      finish: (photograph) => cutOut(photograph, DECOR_PIXELS.map),
    },
  ];
}

function obstaclePictures(): Picture[] {
  return keysOf(OBSTACLE_KINDS).flatMap((island) =>
    OBSTACLE_KINDS[island].map(([name, radius, mark]): Picture => {
      const [kind, theme] = landmarkFor(island, name);
      // The least width holds up to a radius of about 72: radius 60 would give 186 and gets 224,
      // radius 100 gives 310.
      const width = Math.round(Math.max(OBSTACLE_PIXELS.least, OBSTACLE_PIXELS.perRadius * radius));
      return {
        path: `${FOLDER}/islands/obst-${island}-${name}.webp`,
        ...{ kind: pieceKind(kind, theme, 1), theme, zoom: 1 },
        // mapPicture reckons with the photograph's fixed pixels per unit, so obstacles keep a zoom
        // of 1; any other would change their size on the map.
        finish: (photograph) => mapPicture(photograph, mark === 'tall', width),
      };
    }),
  );
}
