/*
 * Draws a back arrow that leaves the current screen through the navigation it stands in.
 */
import { Images } from '@/app/constants/images';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useStackNavigation } from './routes';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { translator } from '@/app/strings/translator';

/** The arrow of a header, with a test id. */
export function HeaderBack({ id = 'header-back' }: { id?: string }) {
  const navigation = useStackNavigation();
  const text = translator('spoken.back');
  // When the id is already the spoken word, as `StackHeader` passes it, the word isn't given a
  // second time as the value.
  return (
    <HeaderRightLink
      icon={Images.ARROW_LEFT}
      accessibilityLabel={id}
      pressableProps={id === text ? undefined : { accessibilityValue: { text } }}
      onPress={preventDoubleTap(() => navigation.goBack())}
    />
  );
}
