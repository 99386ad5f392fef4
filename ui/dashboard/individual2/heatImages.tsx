/*
 * Two ways of showing HeatPicture: a larger one whose label and empty text follow the reader's
 * language, and a smaller figure whose title is both caption and picture label. Both pass the
 * events and `attackRight` on by spreading, so a new field in TeamPicture reaches HeatPicture too.
 */
import type { MatchEvent } from '../../core/data/records';
import { usePick } from '../../core/texts/lang';
import { HeatPicture } from '../../figures/pictures/HeatPicture';

interface TeamPicture {
  events: readonly MatchEvent[];
  attackRight?: boolean;
}

export function EventPageHeatImage(props: TeamPicture) {
  const pick = usePick();
  return (
    <HeatPicture
      {...props}
      size={[720, 460]}
      label={pick('Heatmap', 'خريطة حرارية')}
      empty={pick('No pitch locations', 'لا مواقع على الملعب')}
    />
  );
}

/** Where a team was busy, under its name. */
export const TeamHeatImage = ({ title, ...props }: TeamPicture & { title: string }) => (
  <figure className="min-w-0">
    <figcaption className="mb-1 truncate font-semibold text-xs">
      <bdi>{title}</bdi>
    </figcaption>
    <HeatPicture {...props} size={[560, 360]} label={title} empty="—" />
  </figure>
);
