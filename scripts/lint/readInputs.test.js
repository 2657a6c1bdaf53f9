/** @jest-environment node */
const { RuleTester } = require('eslint');
const parser = require('typescript-eslint').parser;

const rule = require('./readInputs');

/**
 * The parameters of `Screen` may differ at each drawing, so a read has to list them. `LIMIT`
 * stands outside the function and therefore needs no place in the list.
 */
const screen = (body) => `const LIMIT = 9; function Screen({ id, route, getData }) { ${body} }`;
const refused = (body, ...errors) => ({ code: screen(body), errors });
/**
 * Checks the input named in the message too, not just the kind of message.
 */
const missing = (input) => ({ messageId: 'missing', data: { input } });

// A listed path covers all that lies below it: `route.params` serves for `route.params.id`, while
// `route.params.boardID` doesn't serve for `route.params.jobID`.
new RuleTester({ languageOptions: { parser } }).run('the inputs of a read', rule, {
  valid: [
    "useRead(() => find(id, LIMIT), [id, useChanges('Tasks')])",
    'useRead(() => find(route.params?.id, id.trim()), [route.params, id])',
    'const [, set] = useState(); const ref = useRef(); useRead(async () => { const own = 1; set(ref, own); }, [])',
    'const read = () => find(id); useRead(read, [id])',
  ].map(screen),
  invalid: [
    refused(
      'useRead(() => find(id, route.params.jobID), [route.params.boardID])',
      missing('id'),
      missing('route.params.jobID'),
    ),
    refused('const one = () => find(id); useRead(async () => [await one()], [])', missing('id')),
    refused('useFileRead(getData, [])', missing('getData')),
    refused('const filter = { id }; useRead(() => find(filter), [filter])', { messageId: 'madeAnew' }),
    refused('useRead(find, route.inputs)', { messageId: 'noList' }),
  ],
});
