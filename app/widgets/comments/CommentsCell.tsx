/*
 * Draws one comment, with name and date in a row above the full text. The name is held to one line
 * and may shrink while the date may not, so a long name gives way to the date.
 */
import { Text, View } from 'react-native';

import { formatDate } from '@/app/constants/dates';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { Comment } from './Comment';

/**
 * `testProps` gets the raw `date`, not the text that `formatDate` shows.
 */
export const CommentsCell = ({ comment: { name, date, text } }: { comment: Comment }) => (
  <View>
    <Row spaceBetween style={globalSS.mb4}>
      <Text
        {...testProps(name)}
        numberOfLines={1}
        style={[globalSS.fs2point5, globalSS.color_label_secondary, globalSS.flex_shrink1, globalSS.mr8]}
      >
        {name}
      </Text>
      <Text
        {...testProps(date)}
        numberOfLines={1}
        style={[globalSS.fs2point5, globalSS.color_label_secondary, { flexShrink: 0 }]}
      >
        {formatDate(date, 'date@time')}
      </Text>
    </Row>
    <Text {...testProps(text)} style={globalSS.fs3}>
      {text}
    </Text>
  </View>
);
