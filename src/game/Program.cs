Console.WriteLine("Orveline");
