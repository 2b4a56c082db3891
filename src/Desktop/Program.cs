/*
 * Exits with the result of a command or the game window.
 */
using Tarnwick.Desktop;

// Null options give 2; a null command result opens the window.
return StartOptions.Parse(args) is { } options ? Commands.Run(options) ?? new GameWindow(options).Run() : 2;
