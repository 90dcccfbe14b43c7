// The functions that a page may call.
import { CALL_REQUESTS, type CallName } from '../../../src/game/wire/backend/calls';
import { checked } from '../frames';
import { ACCOUNT_FUNCTIONS } from './account';
import { CHAT_FUNCTIONS } from './chat';
import type { Context, Functions } from './context';

/**
 * Typed over every `CallName`, so a call without a function does not compile.
 */
const FUNCTIONS: Functions<CallName> = { ...ACCOUNT_FUNCTIONS, ...CHAT_FUNCTIONS };

export function runFunction<Name extends CallName>(
  context: Context,
  name: Name,
  request: unknown,
): Promise<unknown> {
  // The request is unknown until it is checked against the schema of the same name; the function
  // starts only after that.
  return FUNCTIONS[name](context, checked(CALL_REQUESTS[name], request, name));
}
