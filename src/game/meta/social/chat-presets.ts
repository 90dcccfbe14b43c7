// The safe phrases of the party's chat. A message travels as its id alone, and each reader sees it in their language.

export type ChatSituation = 'lobby' | 'ready' | 'win' | 'loss';

/**
 * One phrase that a player can send. Just `id` and `cat` say what it is and where it is listed;
 * the optional fields help to find it or to match it with the older quick chat.
 */
export interface ChatPreset {
  /**
   * Must be unique in the table, since `get` returns the first match. It is also what a message
   * carries, so a renamed id no longer resolves for a reader whose table has the other name.
   */
  id: string;
  /**
   * Taken from the table below, so a phrase in a category that does not exist fails to compile.
   * The constant may stand further down because this refers to its type alone.
   */
  cat: (typeof CATEGORIES)[number]['id'];
  /** In English: what the search compares with, and what a report quotes. */
  text: string;
  /** The situations in which it is offered first. */
  ctx?: readonly ChatSituation[];
  /** Further words to find it by. */
  kw?: string;
  /** The room's quick-chat message of the nearest meaning. */
  legacy?: number;
  /**
   * `get` does not look at this, so a phrase marked with it is still found by its id and a message
   * that carries it can still be read.
   */
  off?: boolean;
}

/**
 * `as const` keeps each id as a literal type; without it `cat` would accept any string. A category
 * is not a situation, even where the names agree: `wait_sec` is listed under `ready` but offered
 * first in the lobby.
 */
const CATEGORIES = [
  { id: 'friendly', label: 'Friendly' },
  { id: 'battle', label: 'Battle' },
  { id: 'strategy', label: 'Strategy' },
  { id: 'reactions', label: 'Reactions' },
  { id: 'creatures', label: 'Creatures' },
  { id: 'congrats', label: 'Congrats' },
  { id: 'thanks', label: 'Thanks' },
  { id: 'ready', label: 'Ready' },
] as const;

/**
 * The declared type widens `id` to a plain string, so the compiler does not notice a duplicate.
 * `legacy` is no key either: `no` and `no_thanks` both have 26, so a number cannot be turned back
 * into one phrase. It can also be 0, as for `hey_up`, so test it against undefined and not for
 * truth. Phrases without `ctx`, such as `wow`, belong to no situation. `kw` holds words that the
 * text may lack: `gg` is also found by its short form, which "Good game!" does not contain.
 */
const PRESETS: readonly ChatPreset[] = [
  { id: 'hi', cat: 'friendly', text: 'Hi!', ctx: ['lobby'], kw: 'hello hey' },
  { id: 'hey_up', cat: 'friendly', text: "Hey, what's up?", ctx: ['lobby'], kw: 'hello hi', legacy: 0 },
  { id: 'how_going', cat: 'friendly', text: "How's it going?", ctx: ['lobby'], legacy: 1 },
  { id: 'good_you', cat: 'friendly', text: "I'm good, thanks! You?", ctx: ['lobby'], kw: 'fine', legacy: 8 },
  { id: 'chilling', cat: 'friendly', text: "I'm just chilling.", ctx: ['lobby'], legacy: 6 },
  { id: 'play_q', cat: 'friendly', text: 'Anyone want to play?', ctx: ['lobby'], legacy: 10 },
  { id: 'down', cat: 'friendly', text: "Yeah, I'm down!", ctx: ['lobby'], kw: 'yes sure ok', legacy: 11 },
  { id: 'sure', cat: 'friendly', text: 'Sure!', ctx: ['lobby'], kw: 'yes ok okay', legacy: 12 },
  { id: 'no', cat: 'friendly', text: 'No.', ctx: ['lobby'], kw: 'nope nah', legacy: 26 },
  { id: 'no_thanks', cat: 'friendly', text: 'No, thanks.', ctx: ['lobby'], kw: 'nope nah', legacy: 26 },
  { id: 'little_bit', cat: 'friendly', text: 'Maybe in a little bit.', legacy: 13 },
  { id: 'brb', cat: 'friendly', text: 'Be right back!', kw: 'brb back', legacy: 22 },
  {
    id: 'see_you',
    cat: 'friendly',
    text: 'See you later!',
    ctx: ['win', 'loss'],
    kw: 'bye goodbye',
    legacy: 24,
  },
  { id: 'have_fun', cat: 'friendly', text: 'Have fun!', ctx: ['lobby'] },
  {
    id: 'one_more',
    cat: 'friendly',
    text: 'One more?',
    ctx: ['win', 'loss'],
    kw: 'again rematch',
    legacy: 15,
  },
  { id: 'good_luck', cat: 'battle', text: 'Good luck!', ctx: ['ready', 'lobby'], kw: 'gl' },
  { id: 'lets_go', cat: 'battle', text: "Let's go!", ctx: ['ready'] },
  { id: 'gg', cat: 'battle', text: 'Good game!', ctx: ['win', 'loss'], kw: 'gg' },
  { id: 'well_played', cat: 'battle', text: 'Well played!', ctx: ['win', 'loss'], kw: 'wp' },
  { id: 'close_one', cat: 'battle', text: 'That was close!', ctx: ['win', 'loss'] },
  { id: 'rematch', cat: 'battle', text: 'Rematch?', ctx: ['win', 'loss'], kw: 'again' },
  { id: 'team_up', cat: 'battle', text: "Let's team up!", ctx: ['lobby'] },
  { id: 'so_fun', cat: 'battle', text: 'That was so fun!', ctx: ['win', 'loss'] },
  { id: 'grab_shards', cat: 'strategy', text: 'Grab the shards!', ctx: ['ready'] },
  { id: 'stick_together', cat: 'strategy', text: "Let's stick together!", ctx: ['ready'] },
  { id: 'follow_me', cat: 'strategy', text: 'Follow me!', ctx: ['ready'] },
  { id: 'save_super', cat: 'strategy', text: 'Save your Super!', ctx: ['ready'] },
  { id: 'hide_bushes', cat: 'strategy', text: 'Hide in the bushes!', ctx: ['ready'] },
  { id: 'type_adv', cat: 'strategy', text: 'Pick a type with the advantage!', ctx: ['lobby'] },
  { id: 'you_pick', cat: 'strategy', text: 'You pick the mode!', ctx: ['lobby'] },
  { id: 'nice_move', cat: 'reactions', text: 'Nice move!', ctx: ['win', 'loss'] },
  { id: 'wow', cat: 'reactions', text: 'Wow!' },
  { id: 'haha', cat: 'reactions', text: 'Haha!', kw: 'lol funny', legacy: 19 },
  { id: 'oops', cat: 'reactions', text: 'Oops!' },
  { id: 'no_way', cat: 'reactions', text: 'No way!' },
  { id: 'so_close', cat: 'reactions', text: 'So close!', ctx: ['loss'] },
  { id: 'same', cat: 'reactions', text: 'Same here!', legacy: 9 },
  { id: 'i_know', cat: 'reactions', text: 'I know, right?', legacy: 21 },
  { id: 'awesome_creature', cat: 'creatures', text: 'Awesome creature!', ctx: ['lobby'] },
  { id: 'cool_hat', cat: 'creatures', text: 'Cool hat!', ctx: ['lobby'] },
  {
    id: 'whats_fav',
    cat: 'creatures',
    text: "What's your favorite creature?",
    ctx: ['lobby'],
    kw: 'favorite',
  },
  { id: 'love_this_one', cat: 'creatures', text: 'I love this one!', ctx: ['lobby'] },
  { id: 'evolved', cat: 'creatures', text: 'My creature evolved!', kw: 'evolve' },
  { id: 'prismatic', cat: 'creatures', text: 'I got a Prismatic!', kw: 'shiny rare' },
  { id: 'great_job', cat: 'congrats', text: 'Great job!', ctx: ['win', 'loss'] },
  { id: 'congrats', cat: 'congrats', text: 'Congrats!', ctx: ['win', 'loss'], kw: 'congratulations' },
  { id: 'you_rock', cat: 'congrats', text: 'You rock!', ctx: ['win', 'loss'] },
  { id: 'mvp', cat: 'congrats', text: 'You were the MVP!', ctx: ['win'] },
  { id: 'thank_you', cat: 'thanks', text: 'Thank you!', kw: 'thanks ty' },
  { id: 'thanks_help', cat: 'thanks', text: 'Thanks for the help!', ctx: ['win'] },
  { id: 'thanks_playing', cat: 'thanks', text: 'Thanks for playing!', ctx: ['win', 'loss'] },
  { id: 'no_problem', cat: 'thanks', text: 'No problem!', kw: 'np welcome' },
  { id: 'im_ready', cat: 'ready', text: "I'm ready!", ctx: ['lobby', 'ready'] },
  { id: 'wait_sec', cat: 'ready', text: 'Wait a second!', ctx: ['lobby'], kw: 'hold on' },
  { id: 'picking', cat: 'ready', text: "I'm picking my creature.", ctx: ['lobby'] },
  { id: 'ready_q', cat: 'ready', text: 'Ready?', ctx: ['lobby'] },
  { id: 'start_q', cat: 'ready', text: 'Can we start?', ctx: ['lobby'] },
];

/**
 * The two tables leave the module through this object alone. They are the same arrays and not
 * copies, and `readonly` guards them just at compile time, so a cast that changes one changes it
 * for every user.
 */
export const chatPresets = {
  CATEGORIES,
  PRESETS,
  // Takes `unknown` so that an id from a message can be passed in unchecked. The comparison is
  // strict: a number, undefined or an id that is not in the table gives null, which the caller has
  // to handle. The search runs through the whole list, which is short enough for that.
  get: (id: unknown): ChatPreset | null => PRESETS.find((preset) => preset.id === id) ?? null,
};
