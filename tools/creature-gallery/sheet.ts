// All forms as the live viewer draws them, each with how well it covers its still. With a hat chosen it shows
// whether that hat sits on every head; the overlap then means nothing.
import { setFields } from '../../src/game/core/records';
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import { loadPicture } from '../../src/stage/creatures2d/stills/hand-over';
import { CREATURE_MODEL_BASE, modelVariantId } from '../../src/stage/kit3d/models/catalog';
import { readPixels } from '../../src/stage/kit3d/models/stills';
import type { Inspection } from '../../src/stage/viewers/creature/inspection';
import { postViewerMessage, viewerMessageOf } from '../../src/stage/viewers/protocol/envelope';
import type { Visit } from './visit';

const PIXELS = 272;
/** As on a pedestal, whose frame is larger than the art. */
const ART_SHARE = 200 / PIXELS;
const OPAQUE_ABOVE = 127;

export async function showSheet({ main, hat, say }: Visit): Promise<void> {
  const frame = setFields(document.createElement('iframe'), { width: `${PIXELS}`, height: `${PIXELS}` });
  const sheet = setFields(document.createElement('div'), { className: 'sheet' });
  frame.src = `/3d/creatureview.html?sp=${SPECIES_IDS[0]}&tile=1&calm=1&pr=1&tl=${ART_SHARE},${ART_SHARE},0,0`;
  sheet.append(frame);
  main.append(sheet);
  await nextReady(frame);
  // Paused, a creature stays in the pose in which it takes over.
  postViewerMessage(frame.contentWindow, 'pause');
  const forms = SPECIES_IDS.flatMap((sp) => [0, 1, 2].map((stage) => ({ sp, stage })));
  for (const [i, { sp, stage }] of forms.entries()) {
    postViewerMessage(frame.contentWindow, 'load', { seq: i + 1, sp, stage, hat, calm: true });
    await nextReady(frame);
    sheet.append(await figureOf(frame, modelVariantId(sp, stage)));
    say(`${i + 1} of ${forms.length}`);
  }
  frame.remove();
  sheet.dataset.done = '';
}

function nextReady(frame: HTMLIFrameElement): Promise<void> {
  return new Promise((resolve, reject) => {
    const hear = (event: MessageEvent): void => {
      const reply = viewerMessageOf(event, frame.contentWindow);
      if (reply?.type !== 'ready' && reply?.type !== 'error') return;
      window.removeEventListener('message', hear);
      if (reply.type === 'ready') resolve();
      else reject(new Error(`${reply.sp}: ${reply.why}`));
    };
    window.addEventListener('message', hear);
  });
}

async function figureOf(frame: HTMLIFrameElement, model: string): Promise<HTMLElement> {
  const viewer: Inspection = Reflect.get(frame.contentWindow ?? {}, '__cv');
  const live = await loadPicture(viewer.snap(true));
  const still = await loadPicture(`${CREATURE_MODEL_BASE}${model}.still-s.webp`);
  if (!live || !still) throw new Error(`${model}: a picture is missing`);
  const overlap = overlapOf(live, still);
  const figure = document.createElement('figure');
  setFields(figure.dataset, { model, overlap: String(overlap) });
  figure.append(live, `${model} ${(overlap * 100).toFixed(1)} %`);
  return figure;
}

/** The pixels that both silhouettes cover, as a share of those that either does. */
function overlapOf(live: HTMLImageElement, still: HTMLImageElement): number {
  const side = Math.round(PIXELS * ART_SHARE);
  const framed = setFields(document.createElement('canvas'), { width: PIXELS, height: PIXELS });
  framed.getContext('2d')?.drawImage(still, (PIXELS - side) / 2, (PIXELS - side) / 2, side, side);
  const pictures = [live, framed].map((picture) => readPixels(picture, PIXELS, PIXELS) ?? []);
  const counts = [0, 0, 0];
  for (let alpha = 3; alpha < PIXELS * PIXELS * 4; alpha += 4)
    counts[pictures.filter((pixels) => pixels[alpha] > OPAQUE_ABOVE).length]++;
  return counts[2] / (counts[1] + counts[2] || 1);
}
