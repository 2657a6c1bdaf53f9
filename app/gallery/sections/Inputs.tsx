/*
 * Shows the inputs of the kit: text rows, number rows, a counter, a labelled check box, search
 * bars and the fields for a page of their own. Inputs that are meant to be tried out keep their
 * value in state here, and lines of text below the numbers and searches print what is stored. The
 * others have a fixed value or none, and serve to show a look.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { CounterView } from '@/app/kit/inputs/CounterView';
import { CustomSearchBar } from '@/app/kit/inputs/CustomSearchBar';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CustomTextInputMaterial } from '@/app/kit/inputs/CustomTextInputMaterial';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { FormCheckboxView } from '@/app/kit/inputs/FormCheckboxView';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { ColumnType } from '@/KorvaneLib/Database/columns';

export function Inputs() {
  // Only the Name row is tied to state; the text rows after it get no change handler.
  const [name, setName] = useState('');
  // Held as the text that was typed. The row is marked required while this is empty, and typing 0
  // lifts the mark, because the string "0" is not empty and so counts as true.
  const [hours, setHours] = useState('');
  // Pressing the unit swaps only the label between hrs and mins; the typed number is not
  // converted.
  const [unit, setUnit] = useState('hrs');
  // Starts at 2.5 to show a decimal. The type allows text, number and null, and the JSON line
  // tells them apart: 2.5 without quotes is a number, with quotes it is text.
  const [quantity, setQuantity] = useState<string | number | null>(2.5);
  // Starts as null, so the required whole-number row is first seen without a value.
  const [count, setCount] = useState<string | number | null>(null);
  // The handler of the labelled box stores the opposite of what it receives, so it relies on being
  // given the value from before the press. The plain CheckBox in the Controls section passes its
  // setter directly and gets the new value.
  const [isTicked, setIsTicked] = useState(false);
  // Both search bars write here, but only the second is given the value back. A search in the
  // first therefore appears in the second as well, while one in the second is not passed to the
  // first. An empty search is printed as "none".
  const [search, setSearch] = useState('');
  return (
    <>
      <Example state="Texts: required, filled, at least 10 characters, disabled, long">
        <CardNarrow>
          <CustomTextInput title="Name" value={name} onChangeText={setName} required maximumLength={32} />
          <Divider />
          <CustomTextInput title="Details" value="Compressor in the north hall" multiline />
          <Divider />
          <CustomTextInput title="Reason" minimumLength={10} />
          <Divider />
          <CustomTextInput title="Serial number" value="SN 4711" isEditable={false} />
          <Divider />
          <CustomTextInput title="Une question dont le titre est plus long que la place qu’il y a pour elle" />
        </CardNarrow>
      </Example>
      <Example state="Numbers: as typed with a unit to switch, decimal, whole">
        <CardNarrow>
          <DetailInputSection
            title="Actual duration"
            subTitle="Of all who took part"
            value={hours}
            setValue={setHours}
            valueType={unit}
            onPressValueType={() => setUnit(unit === 'hrs' ? 'mins' : 'hrs')}
            placeholder="0"
            isReq={!hours}
          />
          <Divider />
          <DetailInputSection2
            title="Oil used"
            subTitle="ISO 46"
            value={quantity}
            valueTypeLabel="Liters"
            onValueChangedEvent={setQuantity}
            isReq
          />
          <Divider />
          <DetailCustomInputSection
            title="Points per application"
            value={count}
            valueType={ColumnType.INTEGER}
            onValueChanged={setCount}
            isRequired
          >
            <Text style={globalSS.color_label_secondary}>pts</Text>
          </DetailCustomInputSection>
        </CardNarrow>
        <Text style={globalSS.color_label_secondary}>{JSON.stringify({ quantity, count })}</Text>
      </Example>
      <Example state="A number to step up and down">
        <CounterView onUpdate={() => undefined} />
      </Example>
      <Example state="Check box with a label">
        <CardNarrow>
          <FormCheckboxView
            label="The valve is closed"
            value={isTicked}
            required
            onChange={(was: boolean) => setIsTicked(!was)}
            checkBoxAccessibilityLabel="Valve"
          />
        </CardNarrow>
      </Example>
      <Example state="Searches">
        <SearchBar onTextChanged={setSearch} />
        <CustomSearchBar value={search} onTextChanged={setSearch} style={globalSS.mt10} />
        <Text style={globalSS.color_label_secondary}>Last search: {search || 'none'}</Text>
      </Example>
      <Example state="On a page of its own: empty, wrong">
        <CustomTextInputMaterial label="Email" />
        <CustomTextInputMaterial label="Password" value="1234" error style={globalSS.mt10} />
      </Example>
    </>
  );
}
