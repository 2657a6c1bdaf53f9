import { EntityTypeID } from '@/app/constants/entityTypes';
import type { AssetProfile } from '@/app/create/assetProfile/AssetProfile';
import { parseList } from '@/KorvaneLib/Database/conversions';
import type { Answer, AnswerChange } from './answers';

interface RelatedEntity {
  entityID: string;
  entityTypeID: number;
  entityAsJson: string;
}

type Carrier = Pick<Answer, 'formItemRelatedEntityValues'>;

const relatedEntitiesOf = ({ formItemRelatedEntityValues }: Carrier) =>
  (parseList(formItemRelatedEntityValues) ?? []) as RelatedEntity[];

/** The asset as the person has looked it over inside an answer; none until its question has been on the screen. */
export function reviewedProfileOf(answer: Carrier): AssetProfile | undefined {
  const [first] = relatedEntitiesOf(answer);
  return first?.entityAsJson ? (JSON.parse(first.entityAsJson) as AssetProfile) : undefined;
}

export function withReviewedProfile(answer: Carrier, entityID: string, profile: AssetProfile): AnswerChange {
  const related = relatedEntitiesOf(answer);
  const entries = related.length > 0 ? related : [{ entityTypeID: EntityTypeID.assets }];
  const entityAsJson = JSON.stringify(profile);
  return {
    formItemRelatedEntityValues: JSON.stringify(
      entries.map((entry) => ({ ...entry, entityID, entityAsJson })),
    ),
  };
}
