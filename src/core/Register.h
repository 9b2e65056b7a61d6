#pragma once

void RegisterCore();  // makes this folder's types known to files
