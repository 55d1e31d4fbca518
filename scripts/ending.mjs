// Ends this process soon after the one that started it, in whatever way that ended. Only needed where signals are:
// Windows does so by itself.
const parent = process.ppid
const end = process.exit.bind(process)
setInterval(() => process.ppid === parent || end(1), 500).unref()
