/*
 * Shows the buttons of the kit in their kinds and states, with one counter above them. The enabled
 * buttons and links share the same handler, so a press on any of them must raise the number, which
 * makes it visible that the press arrived.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { IconButton } from '@/app/kit/controls/IconButton';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';

/**
 * The two Submit buttons have no handler, while the "No map" link is disabled yet still gets one:
 * if it let a press through, the counter would show it. The long French label tests how text and
 * icon share the width, and the camera button has an icon but no text.
 */
export function Buttons() {
  const [presses, setPresses] = useState(0);
  // Closes over the count of the render that made it. At 3 presses it sets 4, and the render that
  // follows creates a new handler that will set 5.
  const press = () => setPresses(presses + 1);
  return (
    <>
      <Text style={globalSS.color_label_secondary}>{presses} presses</Text>
      <Example state="Kinds">
        <Button text="Start timer" onPress={press} />
        <Button
          text="Complete work order"
          buttonType={ButtonTypes.SECONDARY}
          onPress={press}
          style={globalSS.mt10}
        />
        <Button text="Delete" buttonType={ButtonTypes.ERROR} onPress={press} style={globalSS.mt10} />
      </Example>
      <Example state="Disabled">
        <Button text="Submit" disabled />
        <Button text="Submit" disabled showCardStyle={false} />
      </Example>
      <Example state="Bare, with icons">
        <Row spaceBetween>
          <Button text="Add part" iconName={Images.PLUS} showCardStyle={false} onPress={press} />
          <Button
            text="Next"
            iconName={Images.CHEVRON_RIGHT}
            iconOnLeft={false}
            showCardStyle={false}
            onPress={press}
          />
          <Button iconName={Images.CAMERA} onPress={press} />
        </Row>
      </Example>
      <Example state="Long text">
        <Button
          text="Synchroniser toutes les interventions et leurs pièces jointes maintenant"
          buttonType={ButtonTypes.SECONDARY}
          iconName={Images.SYNC}
          onPress={press}
        />
      </Example>
      <Example state="Round, and links of a header">
        <Row spaceBetween>
          <IconButton name={Images.QRCODE_SCAN} accessibilityLabel="Scan" onPress={press} />
          <IconButton name={Images.PLUS} padding={10} accessibilityLabel="Add" onPress={press} />
          <HeaderRightLink label="Edit" accessibilityLabel="Edit" onPress={press} />
          <HeaderRightLink icon={Images.MAP_OUTLINE} accessibilityLabel="Map" onPress={press} />
          <HeaderRightLink icon={Images.MAP_OUTLINE} accessibilityLabel="No map" disabled onPress={press} />
        </Row>
      </Example>
    </>
  );
}
