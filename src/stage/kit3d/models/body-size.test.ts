/*
 * Checks the size of creatures in a match against the shipped models. For each species the three
 * foe forms are loaded, scaled to world units and compared with the fighter's ring and with one
 * another. Body dimensions come from the table but the full height from the loaded scene, so a
 * table that no longer fits its model is noticed. The shipped files must be served before the
 * first model is loaded.
 */
import { Box3 } from 'three';
import { afterEach, expect, it, vi } from 'vitest';
import { fighterRadius } from '../../../game/rules/combat';
import { SPECIES_IDS, type SpeciesId } from '../../../game/rules/creatures';
import { serveShippedFiles } from '../testing/shipped-files';
import { bodySize } from './body-size';
import { BODY_TABLE } from './body-table';
import { modelUrl } from './catalog';
import { loadModel } from './model-loader';
import { displaySize, modelScaleFor } from './tuning';

afterEach(() => vi.unstubAllGlobals());

/** A foe as a match draws it: the shipped file, scaled as its actor scales it. */
async function drawnFoe(species: SpeciesId, stage: number) {
  const { scene } = await loadModel(modelUrl(species, 'foe', stage));
  scene.updateMatrixWorld(true);
  // The true asks for a box around the actual vertices; boxes of turned parts would otherwise be
  // boxed again and come out too large.
  const { min, max } = new Box3().setFromObject(scene, true);
  const radius = fighterRadius(stage);
  // The quotient turns file units into world units, and the actor's own scale comes on top.
  const scale = (bodySize(species, stage).height / (max.y - min.y)) * modelScaleFor(stage, radius, false);
  const { bulk, height, top } = BODY_TABLE[species][stage];
  return {
    bulk: bulk * scale,
    height: height * scale,
    radius,
    picture: displaySize(species, stage, radius, false),
    measuredShare: top / (max.y - min.y),
  };
}

it.each(SPECIES_IDS)('%s fills its ring, and is larger at each stage', async (species) => {
  serveShippedFiles();
  const forms = await Promise.all([0, 1, 2].map((stage) => drawnFoe(species, stage)));
  for (const { bulk, radius, measuredShare } of forms) {
    // One digit of precision allows a difference below 0.05, so a table top of 4.44 fails against
    // a model 4.7 high, a share of about 0.945.
    expect(measuredShare, 'the table is as new as the model').toBeCloseTo(1, 1);
    expect(bulk / radius).toBeGreaterThan(1.4);
    expect(bulk / radius).toBeLessThan(2.5);
  }
  for (const [stage, older] of forms.slice(1).entries()) {
    // entries() counts from 0 again after the slice, so stage is already the index of the form
    // before older: the first pass compares forms 1 and 0.
    const younger = forms[stage];
    expect(older.bulk / younger.bulk).toBeGreaterThanOrEqual(1.15);
    expect(older.height).toBeGreaterThan(younger.height);
    expect(older.picture).toBeGreaterThan(younger.picture);
  }
});

it('sizes the model with the bare name as the stage that it shows', () => {
  // The two species fall back to different stages, so one fixed default for a missing stage would
  // fail here.
  expect([bodySize('frostbear'), bodySize('voltstag')]).toEqual([
    bodySize('frostbear', 1),
    bodySize('voltstag', 0),
  ]);
});
