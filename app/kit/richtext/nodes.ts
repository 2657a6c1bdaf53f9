/*
 * Takes its node types from htmlparser2's own parser; tags are the nodes with attributes.
 */
import type { parseDocument } from 'htmlparser2';

export type HTMLNode = ReturnType<typeof parseDocument>['children'][number];
export type HTMLTag = Extract<HTMLNode, { attribs: object }>;
