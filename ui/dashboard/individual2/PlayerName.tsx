import type { Player } from '../../core/data/records';

/** "#10 Name", as in running text. */
export const PlayerName = ({ player: { number, name } }: { player: Pick<Player, 'number' | 'name'> }) => (
  <span>
    {number ? (
      <>
        <bdi dir="ltr">#{number}</bdi>{' '}
      </>
    ) : null}
    <bdi>{name}</bdi>
  </span>
);
