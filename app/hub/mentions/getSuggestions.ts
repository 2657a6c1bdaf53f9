/*
 * Finds what can be offered for the mention being typed. An "@" searches people at once. A "#"
 * takes two steps: first the kinds of work are offered, and once the text begins with a kind, the
 * records of that kind are searched. The id of a pick replaces the typed text, so a kind's id
 * leads on to the next search, while a record's id is a finished token.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { makeMention } from '@/app/constants/mentions';
import {
  findAssetsToMention,
  findJobsToMention,
  findUsersToMention,
  findWorkOrdersToMention,
} from '@/KorvaneLib/Database/tables/hub/mentionQueries';
import { jobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import type { SuggestionRequest } from './mentionParts';

export interface Suggestion {
  /** What takes the place of the typed text: a mention, or the beginning of one. */
  id: string;
  name: string;
  subtitle?: string | null;
}

/** Something must be shown: the first of these that there is. 0 is the number of what the server hasn't counted yet. */
const shownName = (...names: unknown[]): string =>
  names.map((name) => String(name ?? '')).find((name) => name.trim() && name !== '0') ?? '?';

/**
 * The names come in order of preference: a job numbered 0 and named "Roof" gets a token that shows
 * "Roof". A null id is written as an empty one.
 */
function token(prefix: string, entityID: string | null, entityTypeID: number, ...names: unknown[]): string {
  const displayText = shownName(...names);
  return makeMention({ prefix, entityID: entityID ?? '', entityTypeID, displayText });
}

async function getPersonSuggestions({ suggestionTokens }: SuggestionRequest): Promise<Suggestion[]> {
  return (await findUsersToMention(suggestionTokens)).map(({ userID, firstName, lastName, email }) => {
    // Without a last name the template leaves a space at the end, which the trim takes off.
    const name = `${firstName} ${lastName ?? ''}`.trim();
    return { id: token('@', userID, EntityTypeID.USERS, name, email), name };
  });
}

const kindsOfWork: Suggestion[] = [
  { id: '#A ', name: 'Asset' },
  { id: '#J ', name: 'Job' },
  { id: '#WO ', name: 'Work Order' },
];

async function getWorkSuggestions({
  suggestionText,
  suggestionTokens,
}: SuggestionRequest): Promise<Suggestion[]> {
  const asked = suggestionText.toLowerCase();
  // The first word is the kind itself: "#wo 12 main" comes as "wo", "12", "main", and only the
  // last two are searched for.
  const words = suggestionTokens.slice(1);
  // The space counts: "#wo" without it still gets the list of kinds. Lower case lets a picked "#WO
  // " and a typed "#wo " go the same way.
  if (asked.startsWith('#wo ')) {
    return (await findWorkOrdersToMention(words)).map(({ workOrderID, displayID, name }) => ({
      id: token('WO ', workOrderID, EntityTypeID.WORK_ORDER, displayID, name),
      name: shownName(displayID, name),
      subtitle: name,
    }));
  }
  if (asked.startsWith('#a ')) {
    return (await findAssetsToMention(words)).map(({ assetID, unitID, description }) => ({
      id: token('A ', assetID, EntityTypeID.assets, unitID, description),
      name: `${unitID ?? ''}-${description ?? ''}`,
    }));
  }
  if (asked.startsWith('#j ')) {
    return (await findJobsToMention(words)).map((job) => ({
      id: token('J ', job.jobID, EntityTypeID.JOBS, jobNumber(job), job.name),
      name: shownName(jobNumber(job), job.name),
      subtitle: job.name,
    }));
  }
  return kindsOfWork;
}

export const getSuggestions = (request: SuggestionRequest): Promise<Suggestion[]> =>
  request.suggestionType === '#' ? getWorkSuggestions(request) : getPersonSuggestions(request);
