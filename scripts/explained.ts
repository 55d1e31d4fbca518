/** Messages for system error codes, for the user who has typed the command. */
const SENTENCES: Record<string, string> = {
  EADDRINUSE: 'That port is taken by another program. Choose another one with --port.',
  ERR_SOCKET_BAD_PORT: 'A port is a number up to 65535.',
  EACCES: 'This user may not do that here: a port below 1024, or a folder that belongs to somebody else.',
  ENOSPC: 'The disk is full. Free some space and try again.',
  EROFS: 'This folder can be read, but not written to.',
}

/** Runs a command. An error is printed as a single sentence, without a stack, and ends the process. */
export async function explained(work: () => Promise<void>): Promise<void> {
  try {
    await work()
  } catch (error) {
    const { code, message } = error as NodeJS.ErrnoException
    const isFull = /ENOSPC|no space left/i.test(message)
    console.error(SENTENCES[isFull ? 'ENOSPC' : (code ?? '')] ?? message)
    process.exit(1)
  }
}
