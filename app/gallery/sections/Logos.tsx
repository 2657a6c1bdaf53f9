import { Example } from '@/app/gallery/Example';
import { KorvaneLogoSVG } from '@/app/kit/logos/KorvaneLogoSVG';
import { OndramarkLogoSVG } from '@/app/kit/logos/OndramarkLogoSVG';
import { TesmorLogoSVG } from '@/app/kit/logos/TesmorLogoSVG';
import { VerantikoLogoSVG } from '@/app/kit/logos/VerantikoLogoSVG';

/** As the first screen of each edition shows them. */
export const Logos = () => (
  <>
    <Example state="Korvane">
      <KorvaneLogoSVG width={228} height={150} />
    </Example>
    <Example state="Ondramark">
      <OndramarkLogoSVG width={228} height={154} />
    </Example>
    <Example state="Verantiko">
      <VerantikoLogoSVG width={300} />
    </Example>
    <Example state="Tesmor">
      <TesmorLogoSVG />
    </Example>
  </>
);
