/*
 * Plays chat and account calls through from the client side: each test gets a server from
 * `realBackend`, lets its players act through `call`, `set` and `list`, then compares the replies
 * with what is stored. Chat settings, bulk rows and whole-table reads go through the server or its
 * store instead. The chat tests share the room made by `party`; most account tests share `signIn`
 * and two identity providers. Every test makes a server of its own, so no documents carry over,
 * but the steps within one test build on each other and must keep their order.
 */
import { afterAll, describe, expect, it } from 'vitest';
import { startIdentityProvider } from '../../../server/backend/testing/identity-provider';
import { DELETED_NAME } from '../../game/wire/backend/deleted-trainer';
import { type Backend, doc, errorCodeOf, query, serverTime } from './index';
import { realBackend } from './testing/real-backend';
import * as sample from './testing/samples';

describe('chat', () => {
  // Ann hosts a private party room with Bob and Cat in seats 1 and 2. Eve is a player too but gets
  // no seat, which makes her the outsider. Ann's `user` document is written because messages and
  // reports are expected to carry the name `Ann`.
  async function party() {
    const server = await realBackend();
    const [ann, bob, cat, eve] = await Promise.all([1, 2, 3, 4].map(() => server.player()));
    const roomId = await sample.hostRoom(ann, { status: 'party', private: true });
    await Promise.all([sample.sitDown(bob, roomId, 1), sample.sitDown(cat, roomId, 2)]);
    await ann.set(doc('user', ann.uid), { name: 'Ann' });
    // Each message gets a new id unless a test passes one, so a repeated id stands for a retry of
    // the same message.
    const say = (who: Backend, presetId: string, clientMsgId = who.newId()) =>
      who.call('chatSend', { roomId, clientMsgId, kind: 'preset', presetId });
    // The list is requested by the inbox's own player, so it holds what that player can read
    // rather than what the store contains.
    const inboxOf = async (who: Backend) =>
      (await who.list(query('chatInbox', { roomId, uid: who.uid }))).map(({ fields }) => fields);
    return { server, ann, bob, cat, eve, roomId, say, inboxOf };
  }

  it('brings a preset once to each member who has not blocked its sender', async () => {
    const { ann, bob, cat, say, inboxOf } = await party();
    // Cat blocks Ann before anything is sent; the block must exist by the time the message is
    // handed out.
    await cat.set(doc('blocked', cat.uid, ann.uid), { name: 'Ann', at: 1 });
    const reply = await say(ann, 'gg', 'first');
    expect(await say(ann, 'gg', 'first')).toEqual(reply);
    expect(await inboxOf(bob)).toMatchObject([
      { from: ann.uid, fromName: 'Ann', presetId: 'gg', text: 'Good game!' },
    ]);
    // Ann has one copy although she sent twice, because both sends used the id `first`. Cat's
    // inbox stays empty without Ann being told: her reply was the same both times.
    expect([(await inboxOf(ann)).length, await inboxOf(cat)]).toEqual([1, []]);
  });

  it('keeps the newest messages of an inbox, however many are sent', async () => {
    const { server, bob, cat, ann, roomId, say } = await party();
    // `at: 1` dates these rows long before the message sent below, so they are the ones that have
    // to give way.
    const old = { id: 'm', kind: 'preset', text: 'hi', from: cat.uid, fromName: '', at: 1 } as const;
    // The rows go straight into the store in one step, since 300 real sends would run into the
    // `slow_down` limit.
    await server.running.store.step(null, [], async (step) => {
      for (let n = 0; n < 300; n++) await step.put(doc('chatMessage', roomId, bob.uid, `m${n}`), old);
    });
    await say(ann, 'gg');
    // Bob had 300 rows and Ann's message made 301, so a single send has to remove 101 of them, not
    // just one.
    expect(await server.running.store.reader().count({ kind: 'chatMessage', owner: bob.uid })).toBe(200);
  });

  it('says why a preset was not sent', async () => {
    const { server, ann, bob, eve, say } = await party();
    await server.put(doc('chatConfig'), { enabled: true, disabledPresets: ['no'] });
    // Eve has no seat, and `no` is disabled in the settings. `constructor` is a name every plain
    // object inherits, so a bare property lookup would find something there; it must count as an
    // unknown preset.
    const replies = [await say(eve, 'hi'), await say(bob, 'no'), await say(bob, 'constructor')];
    // Six sends start together and `Promise.all` keeps their order, so index 5 is the reply to the
    // sixth, the first one expected to be over the limit.
    replies.push((await Promise.all([1, 2, 3, 4, 5, 6].map(() => say(ann, 'hi'))))[5]);
    await server.put(doc('chatConfig'), { enabled: false });
    replies.push(await say(bob, 'hi'));
    const errors = ['not_member', 'preset_unavailable', 'preset_unavailable', 'slow_down', 'chat_off'];
    expect(replies).toEqual(errors.map((error) => ({ ok: false, error })));
  });

  it('lets a party type only when all are old enough, and keeps what is typed safe', async () => {
    const { server, ann, bob, cat, roomId } = await party();
    // Sends a typed text as Ann and reduces the reply to one string, `status: text` or the bare
    // error, so that outcomes can be compared in a table.
    const type = async (text: string) => {
      // Ten seconds pass before every message; without the gap this long series could be answered
      // with `slow_down` instead of the outcome under test.
      await server.clock.advance(10_000);
      const reply = await ann.call('chatSend', { roomId, clientMsgId: ann.newId(), kind: 'text', text });
      return reply.ok ? `${reply.status}: ${reply.text}` : reply.error;
    };
    // Gives back whether this player may now type freely: a lower bound of 13 is enough, 10 is
    // not.
    const tellAge = async (who: Backend, lowerBound: number) =>
      (await who.call('chatAgeSignal', { source: 'device', lowerBound })).freeText;
    // No settings are stored yet, so typing is off for everybody. The checks that follow lift one
    // obstacle at a time: first the settings, then Ann's own age, then the age of the others.
    expect(await type('hello')).toBe('unavailable');
    await server.put(doc('chatConfig'), { enabled: true, freeTextEnabled: true, maxChars: 40 });
    expect(await type('hello')).toBe('preset_only');
    expect([await tellAge(ann, 13), await tellAge(bob, 18), await tellAge(cat, 10)]).toEqual([
      true,
      true,
      false,
    ]);
    // Ann is old enough by now, but Cat's answer of 10 holds back the whole room until she reports
    // 13.
    expect(await type('hello')).toBe('room_preset_only');
    await tellAge(cat, 13);

    // The first text shows that spaces are tidied and that 1200 is not taken for a phone number.
    // The second hides its words behind a zero-width space, a digit and full-width letters. A lone
    // zero-width space counts as empty, and 41 characters are one more than `maxChars`.
    const cases = {
      '  who   really got 1200 trophies? ': 'sent: who really got 1200 trophies?',
      'you sh\u200b1t, ｆｕｃｋ!': 'censored: you ****, ****!',
      'see my.gg/x': 'pii',
      'me at example dot com': 'pii',
      'add @ann': 'pii',
      'call 555 01-23': 'pii',
      'I live at 12 Old Mill Road': 'pii',
      ' \u200b': 'empty',
      ['a'.repeat(41)]: 'too_long',
    };
    // Runs one text after the other, since all share Ann's account and the server clock. The
    // second argument of `expect` names the text that failed.
    for (const [text, outcome] of Object.entries(cases)) expect(await type(text), text).toBe(outcome);

    // Array elements are awaited in order. `sorry` is harmless but refused, because three censored
    // messages came before it: one in the table above and two here.
    expect([await type('shit'), await type('shit'), await type('sorry')]).toEqual([
      'censored: ****',
      'censored: ****',
      'restricted',
    ]);
    expect((await ann.call('chatStatus', {})).restrictedUntil).toBeGreaterThan(0);
    // 600,000 ms are ten minutes, after which the restriction must have ended by itself.
    await server.clock.advance(600_000);
    expect((await ann.call('chatStatus', {})).restrictedUntil).toBeUndefined();
  });

  it("quotes in a report only the reported player's messages from the reporter's own inbox", async () => {
    const { server, ann, bob, roomId, say, inboxOf } = await party();
    // Both messages land in Bob's inbox, so the report below names one by Ann, one by Bob himself
    // and one that does not exist.
    await Promise.all([say(ann, 'no'), say(bob, 'hi')]);
    const msgIds = [...(await inboxOf(bob)).map(({ id }) => id), 'invented'];
    await bob.call('chatReport', { roomId, targetUid: ann.uid, msgIds, category: 'spam' });
    // `toMatchObject` wants arrays of equal length, so this also proves that there is one report
    // and that it quotes `No.` alone.
    expect(await server.running.store.reader().find({ kind: 'report' }, 5)).toMatchObject([
      { fields: { reporterUid: bob.uid, targetName: 'Ann', reason: 'spam', messages: [{ text: 'No.' }] } },
    ]);
  });
});

describe('accounts', async () => {
  // Vitest awaits an async `describe` while it collects tests, so both providers are running
  // before the first test starts.
  const provider = await startIdentityProvider();
  const impostor = await startIdentityProvider();
  afterAll(() => {
    provider.close();
    impostor.close();
  });

  // Runs a whole sign-in: fetches a nonce, has it signed into a token and hands that in. The token
  // is returned with the reply so that a test can present it again.
  async function signIn(who: Backend, claims: object, signer = provider) {
    const { nonce } = await who.call('signInStart', { provider: 'google' });
    // `claims` is spread last and can replace the issuer. The issuer is that of `provider` even
    // when `impostor` signs, so such a token differs from a real one in its signer, not in its
    // claims.
    const idToken = await signer.sign({ iss: provider.environment.GOOGLE_ISSUER, nonce, ...claims });
    return { idToken, ...(await who.call('signInFinish', { provider: 'google', idToken })) };
  }

  it('links the first device, switches the second, and revokes the token of one that signs out', async () => {
    const server = await realBackend(provider.environment);
    // The client keeps its token in this object, which lets the test read the token and hand it to
    // another player later.
    const device = { token: null };
    const [phone, tablet] = [await server.player(), await server.player({ device })];
    const { uid } = phone;
    expect(await signIn(phone, { sub: 'ann' })).toMatchObject({ uid, linkedExisting: false });
    await phone.set(doc('cloudSave', uid), sample.sampleSave('progress'));
    expect(await signIn(tablet, { sub: 'ann' })).toMatchObject({ uid, linkedExisting: true });
    expect([tablet.uid, tablet.linked, (await tablet.read(doc('cloudSave', uid)))?.data]).toEqual([
      uid,
      ['google'],
      'progress',
    ]);

    // Copied before signing out, so the old token can still be shown afterwards whatever the
    // client does to `device`.
    const stolen = { ...device };
    const everything = JSON.stringify(await server.running.store.driver.sql('SELECT * FROM documents'));
    expect(everything).not.toContain(stolen.token);
    const tooLate = () => tablet.set(doc('cloudSave', uid), sample.sampleSave('too late'));
    // The sign-out is called first and the save right after it, without waiting for the reply; a
    // write caught in between must be rejected.
    await Promise.all([tablet.call('signOut', {}), expect(tooLate()).rejects.toThrow()]);
    expect([tablet.uid, (await server.player({ device: stolen })).uid]).not.toContain(uid);
    expect([tablet.linked, await phone.read(doc('cloudSave', uid))]).toMatchObject([
      [],
      { data: 'progress' },
    ]);
  });

  it('takes no identity token that is forged, foreign, old, or not made for this very sign-in', async () => {
    const server = await realBackend(provider.environment);
    const [ann, eve] = [await server.player(), await server.player()];
    const { idToken } = await signIn(ann, { sub: 'ann' });
    // Functions rather than promises, so each attempt starts when its turn comes. In order: wrong
    // signer, wrong issuer, wrong audience, expired a minute ago (`exp` is in seconds), Ann's
    // token shown by Eve, and Ann's own token shown a second time.
    const tries = [
      () => signIn(eve, { sub: 'ann' }, impostor),
      () => signIn(eve, { sub: 'ann', iss: 'https://elsewhere.example' }),
      () => signIn(eve, { sub: 'ann', aud: 'another-app' }),
      () => signIn(eve, { sub: 'ann', exp: Date.now() / 1000 - 60 }),
      () => eve.call('signInFinish', { provider: 'google', idToken }),
      () => ann.call('signInFinish', { provider: 'google', idToken }),
    ];
    // `catch` turns a rejection into its code; an attempt that succeeded would give a reply object
    // and fail the comparison.
    for (const attempt of tries) expect(await attempt().catch(errorCodeOf)).toBe('invalid');
    expect(eve.linked).toEqual([]);
  });

  it('leaves of a deleted account a blank place on the board, and what the operator may need', async () => {
    const server = await realBackend(provider.environment);
    const [ann, bob] = [await server.player(), await server.player()];
    const { uid } = ann;
    await signIn(ann, { sub: 'ann' });
    await sample.befriend(ann, bob);
    const roomId = await sample.hostRoom(ann, { private: true });
    await sample.sitDown(bob, roomId, 1);
    await ann.call('chatSend', { roomId, clientMsgId: 'm', kind: 'preset', presetId: 'hi' });
    await ann.set(doc('invite', bob.uid, 'i'), sample.sampleInvite(ann, roomId));
    await ann.set(doc('username', 'ann'), { uid, name: 'Ann', createdAt: serverTime() });
    await ann.set(doc('cloudSave', uid), sample.sampleSave('progress'));
    await ann.set(doc('leaderboardEntry', 'S1', uid), sample.sampleBoardEntry(ann, 900));

    await ann.call('chatReport', { roomId, targetUid: bob.uid, msgIds: [], category: 'threat' });

    await ann.call('accountDelete', {});
    const rows = await server.running.store.driver.sql<{ kind: string; body: string }>(
      'SELECT * FROM documents ORDER BY kind',
    );
    // Searches the whole row as text, keys as well as body, so a leftover under any kind of
    // document would show up. Friendship, invite, username and cloud save must all be gone.
    const left = rows.filter((row) => JSON.stringify(row).includes(uid));
    expect(left.map(({ kind, body }) => [kind, JSON.parse(body)])).toMatchObject([
      // In Bob's inbox, so that he can still report it.
      ['chatMessage', { from: uid, text: 'Hi!' }],
      ['leaderboardEntry', { ...DELETED_NAME, uid, rp: 0, wins: 0, losses: 0, winStreak: 0 }],
      ['report', { reporterUid: uid, targetUid: bob.uid, reason: 'threat' }],
    ]);
    // The same Google account starts afresh: its link went with the deleted account.
    expect(await signIn(ann, { sub: 'ann' })).toMatchObject({ linkedExisting: false });
  });

  it('moves a trainer and its code to whoever shows its token', async () => {
    const server = await realBackend();
    const device = { token: '' };
    const [old, main] = [await server.player({ device }), await server.player()];
    for (const [who, name] of [
      [old, 'Old'],
      [main, 'Main'],
    ] as const) {
      await who.set(doc('user', who.uid), { name, tag: '1234' });
      await who.set(doc('friendCode', `${name.toLowerCase()}#1234`), {
        uid: who.uid,
        name,
        tag: '1234',
        createdAt: 1,
      });
    }
    // A uid can be known to others, so it must not serve as proof of owning the trainer.
    expect(await main.call('profileAdopt', { profileIdToken: old.uid })).toEqual({
      ok: false,
      error: 'unknown-token',
    });
    expect(await main.call('profileAdopt', { profileIdToken: device.token })).toEqual({ ok: true });
    const refs = [
      doc('user', main.uid),
      doc('user', old.uid),
      doc('friendCode', 'old#1234'),
      doc('friendCode', 'main#1234'),
    ];
    // Main now holds Old's trainer, and the code `old#1234` points to Main's uid. Main's former
    // code and Old's `user` document are gone.
    expect(await Promise.all(refs.map((ref) => main.read(ref)))).toMatchObject([
      { name: 'Old' },
      null,
      { uid: main.uid },
      null,
    ]);
  });
});
