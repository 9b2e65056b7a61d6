#pragma once

// Reports every mistake in the tables and constants, with its file and line: what the reader stumbles over or passes
// over, rows that point nowhere, missing pictures, templates, boards, skills and texts, and rows that the code relies
// on.
void CheckConfig();
