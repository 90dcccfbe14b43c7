// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { newGame, S } from '../../base/save';
import { elementOf, html, renderInto } from '../../base/ui/html';
import { avatarHTML } from '../../base/ui/markup';
import { closeLayers, topLayer } from '../../base/ui/overlays';
import { openCreaturePicker } from '../../base/ui/overlays/creature-picker';
import { findAll, pageElement } from '../../base/ui/page';
import { mountAppPage, tap, textOf } from '../../base/ui/testing/app-page';
import { registerTexts, useLanguage } from '../../game/core/texts';
import { mapOfDay } from './battle-menu/map-of-day';
import { topBarHTML } from './hud/top-bar';
import { openMutationEventIntro } from './mutation/intro';
import { mutEventTimeLeft } from './mutation/mutations';
import { selectLeadFromProfile } from './pickers/lead';
import { openMissingCreatures } from './pickers/missing';
import { homeCounts } from './rail/counts';

/**
 * Closes an attribute and a tag, then adds an image with a known id. If a name were ever put into
 * the page unescaped, an element called smuggled would exist, and the tests look for it.
 */
const HOSTILE = '"><img src=x id=smuggled>';

// The page and the save are shared by the whole module, so both are made anew; otherwise changes
// to S would leak from one test into the next.
beforeEach(() => {
  mountAppPage();
  newGame();
});

afterEach(closeLayers);

describe('the trainer card', () => {
  // Each row pairs trainer fields with a string that the painted avatar must contain. A numbered
  // portrait wins over a badge picture, 99.5 ends at portrait 23, and an unknown badge falls back
  // to portrait 00.
  it.each([
    [{ avatar: 'Hero' }, 'portrait_00'],
    [{ trainerPortrait: 7, badgePic: 'first' }, 'portrait_07'],
    [{ badgePic: 'lvl25_f' }, 'levels/lvl25_f'],
    [{ badgePic: 'lvl95_m' }, 'portrait_00'],
    [{ trainerPortrait: 99.5 }, 'portrait_23'],
    [{ avatar: 'wow, yes!' }, 'font-size:11px'],
    [{ avatar: HOSTILE }, '&lt;img'],
    [{ avatarImg: 'https://spy.example/x.png' }, 'portrait_00'],
    [{ avatar: 'é', iconBg: '#123456' }, '#123456'],
    [{ avatar: 'é', iconBg: 'url(//spy.example)' }, 'é'],
  ])('paints %j', (trainer, expected) => {
    const avatar = elementOf(html`<p>${avatarHTML(trainer)}</p>`);
    expect(avatar.innerHTML).toContain(expected);
    // Checked for every row, not only the hostile ones: no smuggled element, and no trace of a
    // foreign host from a picture or a background.
    expect([avatar.querySelector('#smuggled'), avatar.innerHTML.includes('spy')]).toEqual([null, false]);
  });

  it('names no next rank at the top', () => {
    S.trophies = 300_000;
    renderInto(pageElement('screen'), topBarHTML(homeCounts()));
    expect(textOf('.xptxt')).toBe('Legend');
  });
});

describe('choosing a creature', () => {
  it('hands back the tapped item, and nothing on Done', () => {
    const item = { key: 'u1', name: HOSTILE, art: '', prism: true };
    const onPick = vi.fn();
    // The first round leaves through the header button and the second taps the card. Since onPick
    // is shared by both rounds, a single recorded call proves that leaving picked nothing.
    for (const control of ['header .btn', '.card']) {
      openCreaturePicker({ items: [item], onPick });
      expect(textOf('.card-name')).toBe(HOSTILE);
      expect(document.getElementById('smuggled')).toBeNull();
      tap(`[role="dialog"] ${control}`);
    }
    expect(onPick.mock.calls).toEqual([[item]]);
    expect(topLayer()).toBeUndefined();
  });

  it('refuses a parent that rests in the nursery', () => {
    const { uid } = S.creatures[1];
    // One filled parent slot is enough for the refusal; the second stays empty.
    S.nursery = { uid1: uid, uid2: '', sp1: '', sp2: '', startMs: 0, durationMs: 1 };
    selectLeadFromProfile(uid);
    expect(S.selectedFighter).not.toBe(uid);
    expect(textOf('#toast')).toContain('Nursery');
  });

  // In these cases one species is revealed for each trainer level above 5, so level 9 reveals 4.
  it.each([
    [5, 0],
    [6, 1],
    [9, 4],
  ])('at trainer level %i, %i missing species are revealed', (lvl, revealed) => {
    S.lvl = lvl;
    openMissingCreatures();
    expect(findAll('.mc-revealed')).toHaveLength(revealed);
    // The grid holds 49 tiles at each of the three levels: revealing changes a tile but adds none.
    expect(findAll('.mc-tile')).toHaveLength(43 + 3 * 2);
  });

  // The changed German name would move this species if the order followed translated names. The
  // number on the first tile must stay the same.
  it('reveals the same species next in every language', () => {
    registerTexts('de', { 'species.name.stonegolem': 'Zischer' });
    useLanguage('de');
    openMissingCreatures();
    // Set back before the expectation, so a failure here does not leave later tests in German.
    useLanguage('en');
    expect(textOf('.mc-tile small')).toBe('No. 005');
  });

  it('a missing species that costs too much says so when it is tapped', () => {
    // Level 6 reveals exactly one species, which gives the tap a button to hit, and zero gems make
    // the price out of reach.
    Object.assign(S, { lvl: 6, gems: 0 });
    openMissingCreatures();
    tap('.mc-revealed .btn');
    expect(textOf('#toast')).toContain('Need 400 gems');
  });
});

describe('the battle menu', () => {
  // At 20:30 UTC three and a half hours remain, which reads 3h; at 23:10 exactly 50 minutes
  // remain.
  it('counts whole hours down and minutes up to the next map', () => {
    const etas = ['20:30', '23:10'].map((time) => mapOfDay(Date.parse(`2026-12-01T${time}Z`))?.eta);
    expect(etas).toEqual(['3h', '50m']);
  });
});

describe('the mutation page', () => {
  // Months count from zero, so 7 is August, and the dates are in local time. From 14 August 19:50
  // to midnight after the 17th are 3 days, 4 hours and 10 minutes; the 59.5 minutes of the second
  // case round up to 1h 0m.
  it.each([
    [new Date(2026, 7, 14, 19, 50), { limited: true, text: '3d 4h' }],
    [new Date(2026, 7, 17, 23, 0, 30), { limited: true, text: '1h 0m' }],
    [new Date(2026, 7, 17, 23, 59, 40), { limited: true, text: '1m' }],
    [new Date(2026, 11, 25, 12), { limited: false, text: '1d 12h' }],
  ])('tells the time left on %s', (now, left) => {
    expect(mutEventTimeLeft(now.getTime())).toEqual(left);
  });

  // Both taps hit the same button: the first shows its description, the second brings back the
  // prompt. The primary button must call enter once and also close the layer.
  it('explains a tapped mutation until it is tapped again, and starts the event', () => {
    const enter = vi.fn();
    openMutationEventIntro({ name: 'Mutation', enter });
    tap('.mut-grid > button');
    expect(textOf('.mut-desc')).toContain('Tiny & Fast');
    tap('.mut-grid > button');
    expect(textOf('.mut-desc')).toContain('Tap a mutation');
    tap('.mut .primary');
    expect(enter).toHaveBeenCalledOnce();
    expect(topLayer()).toBeUndefined();
  });
});
