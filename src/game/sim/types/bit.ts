// A yes or no as it travels in a snapshot.

export type Bit = 0 | 1;
