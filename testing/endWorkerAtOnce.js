// A worker that ends by itself first takes its heap apart. On a busy machine that outlasts the half second that Jest
// gives it, and Jest suspects a leak. `beforeExit` comes only when nothing is left to wait for, so real ones still show.
if (process.send) process.once('beforeExit', () => process.exit());
