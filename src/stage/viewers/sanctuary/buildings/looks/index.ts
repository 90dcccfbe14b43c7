// The nine kinds of facilities. "crystalshrine" is what old records call the gem shrine.
import type { FacilityType } from '../../../../../game/meta/sanctuary/catalogue';
import type { FacilityLook } from '../site';
import { buildExplorerGate } from './explorer-gate';
import { buildGemShrine } from './gem-shrine';
import { buildHabitat } from './habitat';
import { buildHq } from './hq';
import { buildMagicLibrary } from './magic-library';
import { buildNursery } from './nursery';
import { buildPrismForge } from './prism-forge';
import { buildResearch } from './research';
import { buildTraining } from './training';

/**
 * Maps a facility's type to the function that builds its model. The satisfies clause makes the
 * compiler reject a missing or unknown key while the object keeps its own exact type. Both shrine
 * keys share one builder, so records under either name give the same building.
 */
export const LOOKS = {
  hq: buildHq,
  research: buildResearch,
  training: buildTraining,
  habitat: buildHabitat,
  magiclibrary: buildMagicLibrary,
  gemshrine: buildGemShrine,
  crystalshrine: buildGemShrine,
  explorergate: buildExplorerGate,
  prismforge: buildPrismForge,
  nursery: buildNursery,
} satisfies Record<FacilityType | 'crystalshrine', FacilityLook>;
