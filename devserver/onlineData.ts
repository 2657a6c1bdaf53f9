/*
 * Answers requests for rows that a device may not hold, for answers carried over between linked
 * forms, and for beacon codes. Online data goes through each list named in the header, picks the
 * filter that suits the list and the query, and cuts one page out of the result. Linked answers
 * are found by joining form items to their submissions. Identifiers that come from a request are
 * compared without regard to case, and times as milliseconds.
 */
import { isListName, type ListName } from './catalogue';
import type { Company, Row } from './Company';
import { questionsOf } from './documents';
import { isRecord, json, jsonBody, refusal, text, type Answer, type SignedInRequest } from './http';

const DAY = 86_400_000;

/**
 * A missing or unreadable time gives NaN, which fails every comparison, so such rows drop out of
 * the date filters below.
 */
const time = (value: unknown) => Date.parse(String(value ?? ''));
const same = (one: unknown, other: unknown) => String(one).toLowerCase() === String(other).toLowerCase();
const newestFirst = (one: Row, other: Row) => time(other.updatedOn) - time(one.updatedOn);

function jobsOn(jobs: Row[], date: string): Row[] {
  const start = time(date);
  // A job counts when it overlaps the 24 hours from the given date: one that runs from Monday to
  // Wednesday is found on Tuesday.
  return jobs.filter((job) => time(job.startDate) < start + DAY && time(job.runOverEndDate) >= start);
}

function matchingJobs(jobs: Row[], query: string): Row[] {
  const words = query.toLowerCase().split(/\s+/).filter(Boolean);
  return jobs.filter((job) => {
    const texts = [job.name, job.description, job.jobNumber, job.displayID].join(' ').toLowerCase();
    // The words may stand in different columns and in any order. An empty query has no words and
    // so matches every job.
    return words.every((word) => texts.includes(word));
  });
}

/** The submissions that name an asset in one of their answers, within so many days before a date. */
function submissionsAbout(company: Company, query: URLSearchParams): Row[] {
  const items = company.allRows('formItems').filter((item) => same(item.value, query.get('assetID')));
  const ids = new Set(items.map((item) => item.formSubmissionID));
  const until = time(query.get('date')) || Date.now();
  // The sign of the days is ignored, so -90 and 90 both reach 90 days back; none or 0 means 30.
  const from = until - Math.abs(Number(query.get('days')) || 30) * DAY;
  return company
    .allRows('formSubmissions')
    .filter((row) => ids.has(row.formSubmissionID) && !row.deleted)
    .filter((row) => time(row.updatedOn) >= from && time(row.updatedOn) <= until)
    .sort(newestFirst);
}

function rowsFor(company: Company, list: ListName, query: URLSearchParams, userID: string): Row[] {
  const formID = query.get('formID');
  const all = company.allRows(list, userID);
  // This must come before the general filters, because an asset is found through the answers and
  // not in the submission's own row.
  if (list === 'formSubmissions' && query.has('assetID')) return submissionsAbout(company, query);
  if (formID !== null) return all.filter((row) => same(row.formSubmissionID, formID));
  return list === 'jobs' ? matchingJobs(all, query.get('query') ?? '') : all;
}

/** Rows on request, of which the device holds some or none. The header names the lists. */
export function onlineData(company: Company, { query, headers, session }: SignedInRequest): Answer {
  // No size, or 0, means 1000 rows, and a negative one is raised to 1.
  const size = Math.max(Number(query.get('pageSize')) || 1000, 1);
  // Page 3 with 25 rows to a page starts at index 50.
  const first = (Math.max(Number(query.get('pageNumber')) || 1, 1) - 1) * size;
  const answer: Record<string, Row[]> = {};
  // Node gives header names in lower case, whatever the device wrote.
  for (const name of String(headers.modelobjects ?? '').split(',')) {
    // The jobs of a day are asked for under a name of their own, and come as jobs.
    const [key, rows] =
      name === 'jobsDispatch'
        ? ['jobs', jobsOn(company.allRows('jobs'), query.get('date') ?? '')]
        : [name, isListName(name) ? rowsFor(company, name, query, session.account.userID) : null];
    // One unknown name refuses the whole request, even if other lists were already gathered.
    if (!rows) return refusal(404, `There is no list "${name}".`);
    answer[key] = rows.slice(first, first + size);
  }
  return json(answer);
}

/** For each linked question the answer of the newest submitted form that has the same link value. */
export function linkedFormData(company: Company, request: SignedInRequest): Answer {
  const questions = jsonBody(request);
  if (!Array.isArray(questions)) return refusal(400, 'No questions are named.');
  const items = company.allRows('formItems');
  // Sorted once here, so that the first match for a question below is also the newest.
  const submissions = company
    .allRows('formSubmissions')
    .filter((row) => row.isSubmitted && !row.deleted)
    .sort(newestFirst);
  const answers = questions.filter(isRecord).flatMap((question) => {
    // The forms in which the linking question was answered with the wanted value.
    const linkedBy = new Set(
      items
        .filter((item) => same(item.componentID, question.sourceLinkComponentID))
        .filter((item) => same(item.value, question.linkAnswer))
        .map((item) => item.formSubmissionID),
    );
    // The form being filled in is passed over, so that it can't supply its own answer.
    const source = submissions.find(
      (row) =>
        same(row.formTemplateID, question.sourceFormTemplateID) &&
        !same(row.formSubmissionID, question.formID) &&
        linkedBy.has(row.formSubmissionID),
    );
    const item = items.find(
      (one) =>
        one.formSubmissionID === source?.formSubmissionID &&
        same(one.componentID, question.sourceComponentID),
    );
    // Only the newest linked form is asked: if it has no item for the question, the question is
    // left out of the answer.
    if (!source || !item) return [];
    const asked = questionsOf(company, source.formTemplateID).find(({ componentID }) =>
      same(componentID, item.componentID),
    );
    return {
      componentID: question.componentID,
      // An entity or a choice has an identifier behind the text that people read.
      sourceAnswerID: item.display && item.display !== item.value ? item.value : null,
      sourceAnswer: item.display || item.value,
      attachedFiles: item.fileIDs ?? [],
      sourceForm: source.name,
      sourceQuestion: asked?.question ?? '',
    };
  });
  return json(answers);
}

/** What a beacon sends, by the code printed on it. */
const beacons: Record<string, string> = {
  'BCN-1': 'a1b2c3d4e5f6',
  'BCN-2': 'f6e5d4c3b2a1',
};

export const beaconID = (code: string): Answer => {
  // The table's keys are in capitals, so "bcn-1" finds the same beacon as "BCN-1".
  const id = beacons[code.toUpperCase()];
  return id ? text(id) : refusal(404, 'There is no such beacon.');
};
