// How the menus answer: sound and haptics, counting numbers, flashes.
export * from './count-up';
export * from './feedback';
export * from './flash';
export * from './motion';
