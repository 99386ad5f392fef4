interface LabelForm {
  /** Beside letters, digits, "_" and "-": nothing else, every sign that file systems take, or blanks, too. */
  keeps?: 'letters' | 'signs' | 'blanks';
  /** Stands for what is left out. */
  gap?: '_' | '-';
  longest?: number;
}

const LEFT_OUT = {
  letters: /[^\p{L}\p{M}\p{N}_-]+/gu,
  signs: /[\s<>:"/\\|?*]+/g,
  blanks: /[<>:"/\\|?*]+/g,
};

/**
 * A name that users gave, as part of a file name, with the letters of any language. Names that systems keep to themselves
 * matter of the whole name only: `saveFileToDevice` changes those.
 */
export function fileLabel(label: string, { keeps = 'letters', gap = '_', longest }: LabelForm = {}): string {
  const text = label.replace(LEFT_OUT[keeps], gap);
  // Between whole letters: half of a rare one is none.
  return longest === undefined ? text : [...text].slice(0, longest).join('');
}
