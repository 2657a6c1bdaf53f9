/*
 * Feeds a piece of HTML with many kinds of markup to the view that renders it.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { Card } from '@/app/kit/layouts/boxes';
import { HTMLView } from '@/app/kit/richtext/HTMLView';

/**
 * The script and the broken image would both set the document title to "ran", so a changed title
 * reveals that code in the markup was executed. The last paragraph should read 5 < 7 & 7 > 5 once
 * its entities are decoded.
 */
const html = `
<h2>Before you start</h2>
<p>Close the <b>main valve</b>, then <i>wait</i> for <span style="color: #d9524f">10 minutes</span>.&nbsp;Details are in
the <a href="https://example.com/manual">manual</a>.</p><p></p>
<ul><li>Gloves</li><li>Goggles, the ones with side shields, also when you only look into the housing
<ol><li>clean</li><li>unscratched</li></ol></li></ul>
<blockquote>Two people are needed.</blockquote>
<table><tr><th>Part</th><th>Count</th></tr><tr><td>Filter</td><td>2</td></tr></table>
<script>document.title = 'ran'</script><img src="x" onerror="document.title = 'ran'">
<p style="text-align: center">5 &lt; 7 &amp; 7 &gt; 5</p>`;

export function FormattedText() {
  // Zero until the first layout event reports the inner width of the card; later layout changes
  // update it.
  const [width, setWidth] = useState(0);
  return (
    <Example state="Written by others">
      <Card>
        <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
          <HTMLView html={html} width={width} />
        </View>
      </Card>
    </Example>
  );
}
