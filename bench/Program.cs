// Prints one word to the console and ends with exit code 0.
Console.WriteLine("hello");
