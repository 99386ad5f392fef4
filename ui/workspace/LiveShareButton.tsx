import { Share2 } from 'lucide-react';
import { Suspense, useState } from 'react';
import { IconButton } from '../core/controls/IconButton';
import { usePick } from '../core/texts/lang';
import { translatePositionWord } from '../model/uiLabels';
import { useMatchOperations, useMatchPart } from '../session/MatchContext';
import { ShareDialog, useSendSoonWhileShared } from '../sharing/sharing';

/** Lets others follow the open match. */
export function LiveShareButton() {
  const pick = usePick();
  const { id, homeTeam, awayTeam } = useMatchPart('match');
  const isLoading = useMatchPart('loadingMatch');
  const { flushPersist } = useMatchOperations();
  const [isOpen, setOpen] = useState<boolean>();
  return (
    <>
      <IconButton
        label={pick('Live share', 'مشاركة مباشرة')}
        icon={<Share2 />}
        disabled={isLoading}
        onClick={() => setOpen(true)}
      />
      {!isLoading && <SendsSoon matchId={id} />}
      {isOpen !== undefined && (
        <Suspense>
          <ShareDialog
            open={isOpen}
            onOpenChange={setOpen}
            matchId={id}
            title={pick(
              `${homeTeam.name} vs ${awayTeam.name}`,
              `${translatePositionWord(homeTeam.name, 'ar')} ضد ${translatePositionWord(awayTeam.name, 'ar')}`,
            )}
            beforeShare={async () => flushPersist()}
          />
        </Suspense>
      )}
    </>
  );
}

function SendsSoon({ matchId }: { matchId: string }) {
  useSendSoonWhileShared(matchId);
  return null;
}
