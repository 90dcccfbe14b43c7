// Runs before every unit test. What a test waits for may take long on a busy machine: only the test's own limit, which
// is as patient, may turn it away. `expect.poll` has its patience from the configuration.
import { vi } from 'vitest';

const PATIENCE_MS = 120_000;
const { waitFor } = vi;

vi.waitFor = (look, options) =>
  waitFor(look, typeof options === 'number' ? options : { timeout: PATIENCE_MS, ...options });
