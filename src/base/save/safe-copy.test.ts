// @vitest-environment happy-dom
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { keys } from '../../game/core/keys';
import { seasonedSave } from '../../game/meta/testing/damaged-saves';
import { standInStorage } from '../platform/testing/stand-ins';
import * as saves from './index';
import { keptCopies } from './kept-copies';

const disk = vi.hoisted(() => {
  vi.stubGlobal('indexedDB', {});
  return { content: new Map<string, unknown>(), isFull: false };
});
vi.mock('../platform/packs/pack-store', () => ({
  idbStore: () => ({
    get: async (key: string) => disk.content.get(key),
    async put(key: string, value: unknown) {
      if (disk.isFull) throw new DOMException('no room', 'QuotaExceededError');
      disk.content.set(key, value);
    },
  }),
}));

const withWins = (wins: number) => JSON.stringify({ ...seasonedSave(), wins });
let storage = standInStorage();

beforeEach(() => {
  storage = standInStorage({ [keys.save]: withWins(5) });
  disk.content.clear();
});

it.each([
  ['the last minute never reached the disk', (onDisk: typeof storage.content) => onDisk, 7],
  ['all of it was lost', () => ({}), 7],
  ['half of it was lost', () => ({ [keys.save]: withWins(7).slice(0, 900) }), 7],
  [
    'an earlier version played on',
    (onDisk: typeof storage.content) => ({ ...onDisk, [keys.save]: withWins(9) }),
    9,
  ],
])('when %s, the latest save is the one in use', async (what, afterwards, wins) => {
  saves.openSave();
  saves.updateSave((save) => void save.wins++);
  const onDisk = { ...storage.content };
  saves.updateSave((save) => void save.wins++);
  await Promise.resolve();

  const found: Record<string, string> = afterwards(onDisk);
  storage = standInStorage({ ...found });
  await saves.bringBackSave();
  expect([saves.openSave(), saves.S.wins]).toEqual(['loaded', wins]);
  expect(keptCopies()).toEqual(what.startsWith('half') ? [found[keys.save]] : []);
});

it('tells the player of a full disk, and copies the save once there is room', async () => {
  const listener = vi.fn();
  onTestFinished(saves.onSaveEvent(listener));
  onTestFinished(saves.followOtherTabs());
  saves.openSave();
  disk.isFull = true;
  saves.updateSave((save) => void save.wins++);
  await vi.waitFor(() => expect(listener).toHaveBeenCalledWith('writeFailed'));
  disk.isFull = false;
  document.dispatchEvent(new Event('visibilitychange'));
  await Promise.resolve();

  storage = standInStorage();
  await saves.bringBackSave();
  expect([saves.openSave(), saves.S.wins]).toEqual(['loaded', 6]);
});
