// Loads the worker-ending module for its side effect, then passes on Jest's Node environment
// unchanged.
require('../testing/endWorkerAtOnce');

module.exports = require('jest-environment-node');
