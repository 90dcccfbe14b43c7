/** The canvas on which shots are painted, and where on it one stands. */
export const SHEET = { width: 720, height: 384, x: 480, y: 192, radius: 48 };
