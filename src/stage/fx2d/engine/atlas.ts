// The two sheets of painted effect art, and their frames as textures.
import { ImageSource, Rectangle, Texture, type TextureSource } from 'pixi.js';
import { assetUrl } from '../../../base/platform/assets';
import { report } from '../../../game/core/report';
import { type FrameName, SHEETS, type SheetName } from './frames';
import { type FramePlace, layOutSheet } from './sheet-layout';

const SHEET_NAMES = Object.keys(SHEETS) as SheetName[];

const places = new Map<FrameName, FramePlace>();
for (const sheet of SHEET_NAMES)
  for (const [name, place] of layOutSheet(sheet).places) places.set(name, place);

const sources = new Map<SheetName, TextureSource>();
const textures = new Map<FrameName, Texture>();
let loading: Promise<void> | undefined;

/** Settles once both sheets are here or one has failed; `artReady` tells which. After a failure it tries again. */
export function loadArt(): Promise<void> {
  loading ??= Promise.all(SHEET_NAMES.map(loadSheet)).then(
    () => undefined,
    (error) => {
      loading = undefined;
      report('fx2d.art', error);
    },
  );
  return loading;
}

export function artReady(): boolean {
  return sources.size === SHEET_NAMES.length;
}

async function loadSheet(sheet: SheetName): Promise<void> {
  if (!sources.has(sheet)) sources.set(sheet, await loadPicture(`assets/vfx/${sheet}.webp`));
}

export async function loadPicture(path: string): Promise<TextureSource> {
  const image = new Image();
  image.src = assetUrl(path);
  await image.decode();
  return new ImageSource({ resource: image });
}

/** Plain white while the art isn't here. */
export function frameTexture(frame: FrameName): Texture {
  const kept = textures.get(frame);
  if (kept) return kept;
  const place = places.get(frame);
  const source = place && sources.get(place.sheet);
  if (!source) return Texture.WHITE;
  const texture = new Texture({
    source,
    frame: new Rectangle(place.x, place.y, place.width, place.height),
  });
  textures.set(frame, texture);
  return texture;
}
