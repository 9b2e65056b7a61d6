#pragma once

void RegisterServices();  // makes this folder's types known to files
