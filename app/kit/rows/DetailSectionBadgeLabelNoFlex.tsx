import { DetailSectionBadgeLabel, type DetailSectionBadgeLabelProps } from './DetailSectionBadgeLabel';

/** As wide as its content. */
export const DetailSectionBadgeLabelNoFlex = (props: DetailSectionBadgeLabelProps) => (
  <DetailSectionBadgeLabel {...props} flex={false} />
);
