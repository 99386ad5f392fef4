/*
 * Puts the gallery component on the page by means of showPage.
 */
import { Gallery } from './Gallery';
import { showPage } from './showPage';

showPage(<Gallery />);
