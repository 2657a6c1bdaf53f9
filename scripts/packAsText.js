/**
 * A Babel plugin for scripts that run in a page of ours and never in the app: importing one of `files` gives its text.
 */
module.exports = ({ types, template }, { files }) => ({
  name: 'pack-as-text',
  visitor: {
    Program(program, { filename, file }) {
      if (!files.some((name) => filename?.replaceAll('\\', '/').endsWith(`/${name}`))) return;
      program.node.directives = [];
      program.node.body = [template.statement.ast`module.exports = ${types.stringLiteral(file.code)}`];
      program.scope.crawl();
    },
  },
});
