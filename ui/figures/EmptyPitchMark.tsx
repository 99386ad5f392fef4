/** Says that a picture of a pitch has nothing to show. A bare circle looks as if something were loading. */
export const EmptyPitchMark = () => (
  <svg
    viewBox="0 0 56 36"
    width={56}
    height={36}
    fill="none"
    stroke="currentColor"
    className="mb-1.5 opacity-50"
    aria-hidden
  >
    <rect x={0.5} y={0.5} width={55} height={35} rx={1} />
    <path d="M28 .5v35M.5 10h8v16h-8M55.5 10h-8v16h8" />
    <circle cx={28} cy={18} r={6} />
  </svg>
);
