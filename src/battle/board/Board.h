#pragma once

void RegisterBoard();    // makes this folder's types known to files
