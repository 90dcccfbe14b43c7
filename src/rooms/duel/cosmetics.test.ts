// @vitest-environment happy-dom
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { newGame, S } from '../../base/save';
import { lend } from '../../base/ui/testing/app-page';
import { myCos } from './cosmetics';

beforeEach(newGame);

it('is nothing without an aura or a season', () => {
  expect(myCos({ sp: 'voltfox' })).toBeNull();
});

it("is one fighter's hat, or the hats of a series by species", () => {
  const MVSeason2 = {
    isActive: () => true,
    localHatForSp: (_save: unknown, sp: string) => (sp === 'voltfox' ? 'beanie' : null),
    equipped: (_save: unknown, kind: string) => (kind === 'trail' ? 'snow' : null),
  };
  lend({ MVSeason2 });
  vi.stubGlobal('MVSeason2', MVSeason2);
  onTestFinished(() => void vi.unstubAllGlobals());
  S.skins.global = 'ember';
  expect(myCos({ sp: 'voltfox' })).toEqual({ h: 'beanie', a: 'ember', t: 'snow' });
  expect(myCos(null, [{ sp: 'voltfox' }, { sp: 'krakling' }])).toEqual({
    hs: { voltfox: 'beanie' },
    a: 'ember',
    t: 'snow',
  });
});
