/** What a colour says: needs somebody now, under way, well done, over. Plain says nothing. */
export type Tone = 'danger' | 'warning' | 'success' | 'muted' | 'plain'
