System.Console.WriteLine("The window is not built yet.");
