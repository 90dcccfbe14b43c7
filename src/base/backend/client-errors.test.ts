// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { noteRoomForErrors, reportClientError } from './client-errors';
import { connectBackend } from './index';
import { realBackend } from './testing/real-backend';

// With `spy` the module keeps its real behaviour, and single exports such as `connectBackend` can
// still be given another answer.
vi.mock('./index', { spy: true });

it('records a failure with its room, and without a token, a query or any of the save', async () => {
  const server = await realBackend();
  const device = { token: '' };
  vi.mocked(connectBackend).mockResolvedValue(await server.player({ device }));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  noteRoomForErrors({ role: 'guest', roomId: 'r1' });
  const lines = [
    `Refused ${device.token}`,
    'Bad save {"name":"Ann","coins":5}',
    'at play (https://game.example/?joinRoom=abc:1:2)',
  ];
  // The query's pattern stops at a colon, so `?join=ABCD` becomes `…` while the line number `:7`
  // survives.
  reportClientError(lines.join('\n'), 'https://game.example/?join=ABCD:7', () => {});

  // `reportClientError` returns before its record is written, so the store is asked repeatedly
  // until the record turns up.
  await expect
    .poll(() => server.running.store.reader().find({ kind: 'clientError' }, 5), { timeout: 20_000 })
    .toMatchObject([
      {
        fields: {
          msg: 'Refused …\nBad save …\nat play (https://game.example/…:1:2)',
          where: 'https://game.example/…:7',
          roomId: 'r1',
        },
      },
    ]);
});
