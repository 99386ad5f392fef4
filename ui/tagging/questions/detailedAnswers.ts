/*
 * Builds the changes of the detailed flow as functions from one request to the next. They copy and
 * never write into the old request, so they can serve as state updaters.
 */
import type { TeamSide } from '../../core/data/records';
import type { DetailedFlowRequest, IndividualAnswers } from '../press/pressState';

export type ChangeRequest = (request: DetailedFlowRequest) => DetailedFlowRequest;

export const answering =
  (change: (answers: IndividualAnswers) => IndividualAnswers): ChangeRequest =>
  (request) => ({ ...request, answers: change(request.answers) });

/** The other side has other players: whom the first one named is asked for again. */
export const ofSide =
  (teamId: TeamSide): ChangeRequest =>
  (request) =>
    teamId === request.by.teamId
      ? request
      : { ...request, by: { teamId, id: '' }, answers: { ...request.answers, receiverId: '' } };

/**
 * Once a player is named and a receiver is wanted, further presses replace the receiver. Otherwise
 * each press replaces the player.
 */
export const withPlayer =
  (id: string, asksReceiver: boolean): ChangeRequest =>
  (request) =>
    asksReceiver && request.by.id
      ? { ...request, answers: { ...request.answers, receiverId: id } }
      : { ...request, by: { ...request.by, id } };
