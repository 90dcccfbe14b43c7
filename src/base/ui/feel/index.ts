// How the menus answer: sound and haptics, counting numbers, flashes, and words for who doesn't see them.
export * from './announce';
export * from './count-up';
export * from './feedback';
export * from './flash';
export * from './motion';
