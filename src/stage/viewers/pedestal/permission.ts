// Which species may have a viewer now, where its page is, and what it wears.
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { strike, struck } from '../../gate/restraint';
import { gate, stillsOk, type ViewerGateResult } from '../../gate/viewers/viewer-gate';
import { viewerSrc } from '../../gate/viewers/viewer-source';
import { hats3dOn } from '../../kit3d/switches';
import { SURFACE } from './state';

/**
 * Species and surface both go into the gate's question, and its answer carries a verdict as well
 * as an address. Callers that need only one of them pick it out of the result.
 */
export function gateFor(species?: SpeciesId, surface = SURFACE): ViewerGateResult {
  return gate('creatureview', { surface, species });
}

/**
 * The flag is tested first, so the gate isn't asked at all while it is off. If attempt yields null
 * or undefined, the species counts as refused.
 */
export function allowed(species?: SpeciesId): boolean {
  return funFlags.on('creature3d') && (attempt('pedestal3d.gate', () => gateFor(species).ok) ?? false);
}

export function stillsAllowed(): boolean {
  return funFlags.on('creature3d') && funFlags.on('still3d') && stillsOk();
}

/** The page's address when the gate lets it through, else empty. */
export function gatedSource({ species, surface }: { species?: SpeciesId; surface?: string } = {}): string {
  const { ok, src } = gateFor(species, surface);
  return ok ? src : '';
}

export function sourceFor(species?: SpeciesId, surface = SURFACE): string {
  // An address from viewerSrc wins and the gate is then not asked, so species and surface matter
  // only when that address is empty.
  return viewerSrc('creatureview') || gatedSource({ species, surface });
}

/**
 * The "ped:" prefix has to match the one in strikeSpecies, or recorded strikes would not be found
 * here.
 */
export function isStruck(sp: SpeciesId): boolean {
  return struck(`ped:${sp}`);
}

export function strikeSpecies(sp: SpeciesId, why: string): void {
  strike(`ped:${sp}`, why);
}

export function needsPack(sp: SpeciesId): boolean {
  // Without MV.packs the comparison is undefined === 'need', so no pack is asked for.
  return MV.packs?.creature.state(sp) === 'need';
}

export function hatFor(key: string, sp: SpeciesId, hat?: string | null): string {
  if (!hats3dOn()) return '';
  // Only undefined asks the season hook for a hat. An explicit null or empty string means
  // bare-headed and ends as an empty result.
  const worn =
    hat === undefined ? attempt('pedestal3d.hat', () => MV.MVSeason2UI?.pedestalHat(key, sp)) : hat;
  // Three to twelve lower-case letters pass: "crown" is kept, while "Crown" and "top_hat" give an
  // empty string.
  return worn && /^[a-z]{3,12}$/.test(worn) ? worn : '';
}

/** Six hexadecimal digits; empty for an unknown species. */
export function typeColorOf(sp: SpeciesId): string {
  const species = own(SPECIES, sp);
  // Drops the first character and keeps the next six, so "#6aa8ff" becomes "6aa8ff".
  return species ? TYPES[species.type].color.slice(1, 7) : '';
}

export function stageIndex(letter: string): number {
  // An unknown letter gives -1 from indexOf, which is raised to 0; "c" gives 2.
  return Math.max(0, ['a', 'b', 'c'].indexOf(letter));
}
