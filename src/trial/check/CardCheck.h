#pragma once

// Reports every skill card that a saved run would take for another one, with its file and line.
void CheckCards();
