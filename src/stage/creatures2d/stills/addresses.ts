// Which picture shows a form, and which form a picture shows.
import { assetUrl } from '../../../base/platform/assets';
import { funFlags } from '../../../game/core/flags';
import { attempt } from '../../../game/core/report';
import { isSpeciesId, type SpeciesId } from '../../../game/rules/creatures';
import { stillsOk } from '../../gate/viewers/viewer-gate';
import { CREATURE_MODEL_BASE, hasModel, stageLetter } from '../../kit3d/models/catalog';
import { keepsPaintedArt, paintedArtPath, stillUrls } from '../../kit3d/models/stills';
import { type GivenStage, stageIndexOf } from '../forms';

export { addressOf } from './hand-over';

export interface PicturedForm {
  sp: SpeciesId;
  stage: string;
  /** A picture of the model, as against painted art. */
  still: boolean;
}

export const USUAL_SIZE = 512;
export const PAINTED_FOLDER = 'assets/creatures/';

/**
 * The form as `withForm` writes it, at the very end of an address.
 */
const NAMED_BY_FRAGMENT = /#mv-([a-z0-9]+)-([abc])$/;
/**
 * The stage letter is optional here, while painted art must have one.
 */
const STILL_FILE =
  /(?:^|\/)models\/creatures\/([a-z0-9]+)(?:-([abc]))?\.(?:still-s|still|thumb|portrait)\.webp/i;
const PAINTED_FILE = /assets\/creatures\/(?:thumb\/)?([a-z0-9]+)-([abc])\.webp/;

/**
 * Anything but a plain `true`, such as no result, counts as closed.
 */
export function gateOk(): boolean {
  return attempt('still.gate', stillsOk) === true;
}

export function active(): boolean {
  return funFlags.on('still3d') && gateOk();
}

/**
 * A missing stage is treated as index 0.
 */
export function stillLetter(stage: GivenStage): string {
  return typeof stage === 'string' ? stage : stageLetter(stage ?? 0);
}

export function painted(species: string, stage?: GivenStage): string {
  return assetUrl(paintedArtPath(species, stageIndexOf(stillLetter(stage))));
}

/** The pictures worth trying, best first; the painted art is always among them. */
export function chain(species: string, stage?: GivenStage, size = USUAL_SIZE): string[] {
  const paintedArt = painted(species, stage);
  if (!hasModel(species)) return [paintedArt];
  const portrait = assetUrl(`${CREATURE_MODEL_BASE}${species}.portrait.webp`);
  // Such a species shows its painted art first, with the portrait only as a fallback.
  if (keepsPaintedArt(species)) return [paintedArt, portrait];
  const stills = stillUrls(species, stageIndexOf(stillLetter(stage)), size).map(assetUrl);
  return [...stills, portrait, paintedArt];
}

/** An address to put straight into an image. The fragment names the form, as a still's file name may not. */
export function art(species: string, stage?: GivenStage, size = USUAL_SIZE): string {
  if (!species) return '';
  const paintedArt = painted(species, stage);
  const [best] = active() ? chain(species, stage, size) : [paintedArt];
  // Painted art needs no fragment, since its file name already holds both the species and the
  // stage letter.
  return best === paintedArt ? best : withForm(best, species, stage);
}

/** The picture to try when one has failed to load. */
export function nextBest(address: string): string | undefined {
  const form = ident(address);
  if (!form) return undefined;
  // Built for the usual size, whatever size the failed address was asked for.
  const pictures = chain(form.sp, form.stage);
  // The chain holds addresses without fragments, so the fragment is taken off before the search.
  // After the last picture the result is undefined, which ends the tries.
  const next = pictures[pictures.indexOf(address.replace(NAMED_BY_FRAGMENT, '')) + 1];
  return next && isStillAddress(next) ? withForm(next, form.sp, form.stage) : next;
}

export function ident(address: string | null | undefined): PicturedForm | null {
  if (!address) return null;
  // The fragment is tried first because it knows the stage even where the file name does not, as
  // with a portrait.
  const still = NAMED_BY_FRAGMENT.exec(address) ?? STILL_FILE.exec(address);
  // A still without a letter or a fragment counts as stage b:
  // `models/creatures/voltfox.still.webp` gives voltfox, b and `still` true. If no pattern
  // matches, the name stays undefined and the result is null.
  const [, name, stage = 'b'] = still ?? PAINTED_FILE.exec(address) ?? [];
  const sp = name?.toLowerCase();
  return isSpeciesId(sp) ? { sp, stage: stage.toLowerCase(), still: still !== null } : null;
}

function withForm(address: string, species: string, stage: GivenStage): string {
  return `${address}#mv-${species}-${stillLetter(stage)}`;
}

/**
 * Either sign is enough: the models' folder in the address, or a fragment at its end.
 */
export function isStillAddress(address: string): boolean {
  return address.includes(CREATURE_MODEL_BASE) || NAMED_BY_FRAGMENT.test(address);
}
